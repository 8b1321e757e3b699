#include "config/tables/config_growth_fund.h"

namespace Orvale {

DESCRIBE(ConfigGrowthFundRecord, id, mission, rewardAmount, imageReward, imgPosY, desc)
CONFIG_TABLE(ConfigGrowthFund)

int ConfigGrowthFund::GetTotalReward() const {
    int total = 0;
    for (const ConfigGrowthFundRecord* milestone : records) total += milestone->rewardAmount;
    return total;
}

}  // namespace Orvale
