#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/singleton_mono.h"

namespace Orvale {

// Switches parts of the game off by name; both lists come from the scene.
class CutoffManager : public SingletonMono<CutoffManager> {
    DESCRIBED(SingletonMono)
public:
    // Whether handlers of this kind of event ("Orvale.BattleEvent") must not be registered.
    bool IsCutoff(std::string_view key) const;
    // Whether a config must be read from the built-in resources and not from a content bundle.
    bool ForceLoadFromResource(std::string_view key) const;

private:
    std::vector<std::string> _cutoffKey;  // in any letter case
    std::vector<std::string> _forceFromResource;
};

}  // namespace Orvale
