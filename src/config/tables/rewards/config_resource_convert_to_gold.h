#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigResourceConvertToGoldRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string type;       // "GOLD", "CASH" or another kind of resource
    std::string iconName;   // which one of this kind
    int value = 0;          // an amount of the resource
    int goldConverted = 0;  // the gold that this amount is worth
};

// How much gold other resources are worth. No code reads this table at present.
class ConfigResourceConvertToGold : public VAzaveziru::GConfigDataTable<ConfigResourceConvertToGoldRecord> {
public:
    // For "GOLD", "CASH", "DIAMOND", "GRENADE" and "AIDKID", `name` is ignored. For all other types, it must
    // equal `iconName`.
    ConfigResourceConvertToGoldRecord* GetResourceDetail(std::string_view type, std::string_view name) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
