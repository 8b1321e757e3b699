#include "services/analytics/ab_test_info.h"

namespace Orvale {

DESCRIBE(ABTestConfig, ConfigField, ConfigPaths)
DESCRIBE(ABTestInfo, Campaign, Configs)
DESCRIBE(ABTestInfoData, ABTests)

std::vector<std::string> ABTestInfo::GetConfigList() const {
    std::vector<std::string> slots;
    for (const ABTestConfig& config : Configs) slots.push_back(config.ConfigField);
    return slots;
}

}  // namespace Orvale
