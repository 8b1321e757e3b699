#pragma once

#include <memory>

#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"

namespace Orvale {

// The content bundles that are loaded, and what the game takes out of them.
class BundleUtil {
public:
    using Bundle = engine::PerRun<std::shared_ptr<engine::ContentBundle>>;

    static inline Bundle binaryController;  // the first place where tables are looked for
    static inline Bundle firstBundle;       // newer tables, and what the start needs
    static inline Bundle abBundles;         // data of events, while requestLoadFromBundles is set
    static inline Bundle abBundles2024;     // the variants of tables that A/B tests compare
    static inline engine::PerRun<bool> requestLoadFromBundles;

    static bool IsLoadFromBundle() { return requestLoadFromBundles && *abBundles; }
    static void LoadDefaultConfig() {}  // there is nothing to load yet when the tables' registry starts
};

}  // namespace Orvale
