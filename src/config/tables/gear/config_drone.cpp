/*
 * Answers lookups of drones and their skins. Drones are indexed by `idItem`, but saved files and
 * skins name them by `picName`, so the functions here scan for that name. The functions that
 * return a number build on those that return a row, and turn a missing row into -1.
 */
#include "config/tables/gear/config_drone.h"

#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(DroneConfig, idItem, idName, idNameSub, subNameColorHex, idDes, picName, shotType, price, priceType,
         priceSale, priceUnlock, priceTypeUnlock, normalPart, specialType, specialPart)
DESCRIBE(DroneSkinRecord, picName, index, indexInShop, nameID, hintID, detailID, skill)
CONFIG_TABLE(ConfigDrone)
CONFIG_TABLE(ConfigDroneSkin)

void ConfigDrone::OnDataLoaded() {
    RebuildIndexField("idItem");
    CDebug::LogR(engine::Format("ConfigDrone record count = {0}", count()));
}

DroneConfig* ConfigDrone::GetConfigByPicname(std::string_view picName) const {
    return FindFirst([&](const auto& drone) { return drone.picName == picName; });
}

int ConfigDrone::GetIdByPicname(std::string_view picName) const {
    const DroneConfig* drone = GetConfigByPicname(picName);
    return drone ? drone->idItem : -1;
}

engine::OrderedMap<int, DroneSkinRecord*> ConfigDroneSkin::GetSkinRecords(std::string_view picName) const {
    engine::OrderedMap<int, DroneSkinRecord*> skins;
    // If two rows share an index, the later one replaces the earlier, whereas GetSkinRecord
    // returns the first.
    for (DroneSkinRecord* skin : records)
        if (skin->picName == picName && skin->index > 0) skins[skin->index] = skin;
    return skins;
}

DroneSkinRecord* ConfigDroneSkin::GetSkinRecord(std::string_view picName, int index) const {
    // Unlike GetSkinRecords, this also finds a row with index 0.
    return FindFirst([&](const auto& skin) { return skin.index == index && skin.picName == picName; });
}

int ConfigDroneSkin::GetSkinNameResourceId(std::string_view picName, int index) const {
    const DroneSkinRecord* skin = GetSkinRecord(picName, index);
    return skin ? skin->nameID : -1;
}

}  // namespace Orvale
