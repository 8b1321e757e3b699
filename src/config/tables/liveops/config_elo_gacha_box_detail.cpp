/*
 * Loads the contents of the gacha box and picks out the rewards of one rarity. The table holds
 * rarities as text, and ParseData turns them into the enum values that GetConfigByRarity compares.
 */
#include "config/tables/liveops/config_elo_gacha_box_detail.h"

namespace Orvale {

DESCRIBE(ConfigELOGachaBoxDetailRecord, ID, strRarity, strRewardType, RewardAmount, RewardID, ImageScale)
DESCRIBE(ConfigELOGachaBoxRateSkinRecord, ID, picName, Rate)
CONFIG_TABLE(ConfigELOGachaBoxDetail)
CONFIG_TABLE(ConfigELOGachaBoxRateSkin)

void ConfigELOGachaBoxDetailRecord::ParseData() {
    Rarity = engine::ParseEnum<Orvale::Rarity>(strRarity);
    RewardType = engine::ParseEnum<ItemType>(strRewardType);
}

void ConfigELOGachaBoxDetail::OnDataLoaded() {
    RebuildIndexField("ID");
    // Without this step each Rarity would keep its default, and GetConfigByRarity would return the
    // whole table for Common.
    ParseRecords();
}

std::vector<ConfigELOGachaBoxDetailRecord*> ConfigELOGachaBoxDetail::GetConfigByRarity(Rarity rarity) const {
    return FindAll([&](const auto& reward) { return reward.Rarity == rarity; });
}

}  // namespace Orvale
