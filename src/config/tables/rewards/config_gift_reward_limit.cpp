#include "config/tables/rewards/config_gift_reward_limit.h"

namespace Orvale {

DESCRIBE(ConfigGiftRewardLimitRecord, ID, Type, Cash, Token, RdPercent)
CONFIG_TABLE(ConfigGiftRewardLimit)

void ConfigGiftRewardLimit::OnDataLoaded() { RebuildIndexField("ID"); }

ConfigGiftRewardLimitRecord* ConfigGiftRewardLimit::GetConfig(std::string_view t) const {
    const auto rows = FindAll([&](const auto& row) { return row.Type == t; });
    return rows.size() == 1 ? rows.front() : nullptr;
}

ConfigGiftRewardLimitRecord* ConfigGiftRewardLimit::GetConfig(int ID) const {
    return FindRecordByIndex("ID", ID);
}

}  // namespace Orvale
