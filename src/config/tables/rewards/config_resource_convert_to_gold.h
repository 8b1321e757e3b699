#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigResourceConvertToGoldRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string type;
    std::string iconName;
    int value = 0;
    int goldConverted = 0;  // what that much of it is worth
};

// What things are worth in gold.
class ConfigResourceConvertToGold : public VAzaveziru::GConfigDataTable<ConfigResourceConvertToGoldRecord> {
public:
    // "GOLD", "CASH", "DIAMOND", "GRENADE" and "AIDKID" need no name; other things are found by both.
    ConfigResourceConvertToGoldRecord* GetResourceDetail(std::string_view type, std::string_view name) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
