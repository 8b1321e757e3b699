/*
 * Prepares the three tables of the exchange spin in the same way. Each builds an index over its
 * IDs, which its GetConfigById searches, and then parses its rows, so that the names of the reward
 * types become ItemType values.
 */
#include "config/tables/liveops/config_elo_exchange_spin.h"

namespace Orvale {

DESCRIBE(ConfigELOExchangeSpinRewardRecord, ID, StrType, RewardID, SpriteName, IconScaleX, IconScaleY,
         RewardAmount, ReceiveTimes, Rate)
DESCRIBE(ConfigELOExchangeSpinExchangeRewardRecord, ID, StrType, RewardID, SpriteName, IconScaleX, IconScaleY,
         RewardAmount, ExchangeTimes, CrystalCost)
DESCRIBE(ConfigELOExchangeSpinMilestoneRecord, ID, SpinRequire, RewardTypeStr, RewardID, RewardAmount)
CONFIG_TABLE(ConfigELOExchangeSpinRewards)
CONFIG_TABLE(ConfigELOExchangeSpinExchangeRewards)
CONFIG_TABLE(ConfigELOExchangeSpinMilestones)

void ConfigELOExchangeSpinRewards::OnDataLoaded() {
    // The index is found by the name of the field, so this text must be the same as in
    // GetConfigById.
    RebuildIndexField("ID");
    ParseRecords();
}

void ConfigELOExchangeSpinExchangeRewards::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

void ConfigELOExchangeSpinMilestones::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

}  // namespace Orvale
