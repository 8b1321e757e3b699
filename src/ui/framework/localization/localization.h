#pragma once

#include "ui/framework/config/base_config.h"

namespace PimLibs {

struct LocalizationData {
    DESCRIBED_RECORD()
    std::string Key;
    std::vector<std::string> Values;  // the first one is shown
    std::string Context;
    bool operator==(const LocalizationData&) const = default;
};

// The framework's texts in one language.
class Localization : public ConfigTable<Localization, LocalizationData> {
    DESCRIBED(BaseConfig)
public:
    // The row of this context, else the key's first one.
    const LocalizationData* Find(const std::string& key, std::string_view context) const;

    void BuildGroup_Key();
    std::map<std::string, std::vector<LocalizationData>> Group_Key;

private:
    void Index() override { BuildGroup_Key(); }
};

}  // namespace PimLibs
