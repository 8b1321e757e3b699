/*
 * Turns the texts of the Lucky Wheel's rewards into enum values and collects the skins among them.
 * The prices need only an index over the ID, which GetConfigById searches.
 */
#include "config/tables/liveops/config_elo_lucky_wheel.h"

namespace Orvale {

DESCRIBE(ConfigELOLuckyWheelDetailRecord, ID, strType, Val, Amount, strRarity, IconScale)
DESCRIBE(ConfigELOLuckyWheelPriceRecord, ID, Price)
CONFIG_TABLE(ConfigELOLuckyWheelDetail)
CONFIG_TABLE(ConfigELOLuckyWheelPrice)

void ConfigELOLuckyWheelDetailRecord::ParseData() {
    Type = engine::ParseEnum<ItemType>(strType);
    Rarity = engine::ParseEnum<Orvale::Rarity>(strRarity);
}

std::vector<std::string> ConfigELOLuckyWheelDetail::GetListSkins() const {
    std::vector<std::string> skins;
    // Type is NONE until ParseData has run, so the list is complete only after loading. Skins keep
    // the order of the table.
    for (const auto* slot : records)
        if (slot->Type == ItemType::WEAPON_SKIN) skins.push_back(slot->Val);
    return skins;
}

void ConfigELOLuckyWheelPrice::OnDataLoaded() { RebuildIndexField("ID"); }

}  // namespace Orvale
