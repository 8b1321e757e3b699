#pragma once

#include "engine/scene/asset.h"

namespace PimLibs {

struct LocalizationData {
    DESCRIBED_RECORD()
    std::string Key;
    std::vector<std::string> Values;  // the first one is shown
    std::string Context;
};

// The framework's texts in one language.
class Localization : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // The row of this context, else the key's first one.
    const LocalizationData* Find(std::string_view key, std::string_view context) const;

    std::vector<LocalizationData> rows;
};

}  // namespace PimLibs
