#include "config/tables/shop/config_growth_fund.h"

namespace Orvale {

DESCRIBE(ConfigGrowthFundRecord, id, mission, rewardAmount, imageReward, imgPosY, desc)
CONFIG_TABLE(ConfigGrowthFund)

ConfigGrowthFundRecord* ConfigGrowthFund::GetRecordById(int id) const {
    return FindFirst([&](const auto& milestone) { return milestone.id == id; });
}

int ConfigGrowthFund::GetTotalReward() const {
    int total = 0;
    for (const ConfigGrowthFundRecord* milestone : records) total += milestone->rewardAmount;
    return total;
}

}  // namespace Orvale
