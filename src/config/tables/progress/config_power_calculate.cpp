#include "config/tables/progress/config_power_calculate.h"

namespace Orvale {

DESCRIBE(ConfigPowerCalculateRecord, ID, ValPerOne)
CONFIG_TABLE(ConfigPowerCalculate)

void ConfigPowerCalculate::OnDataLoaded() { RebuildIndexField("ID"); }

ConfigPowerCalculateRecord* ConfigPowerCalculate::GetConfigById(std::string_view id) const {
    return FindRecordByIndex("ID", id);
}

}  // namespace Orvale
