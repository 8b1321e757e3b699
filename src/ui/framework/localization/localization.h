#pragma once

#include "ui/framework/config/base_config.h"

namespace PimLibs {

struct LocalizationData {
    DESCRIBED_RECORD()
    std::string Key;
    std::vector<std::string> Values;  // only the first text is used
    std::string Context;              // tells texts apart that have the same key
    bool operator==(const LocalizationData&) const = default;
};

// The framework's texts in one language.
class Localization : public ConfigTable<Localization, LocalizationData> {
    DESCRIBED(BaseConfig)
public:
    // The row with this key and context. If there is none with this context, the first row with the key. Null
    // for an unknown key.
    const LocalizationData* Find(const std::string& key, std::string_view context) const;

    void BuildGroup_Key();                                           // fills the following map
    std::map<std::string, std::vector<LocalizationData>> Group_Key;  // the rows of each key

private:
    void Index() override { BuildGroup_Key(); }
};

}  // namespace PimLibs
