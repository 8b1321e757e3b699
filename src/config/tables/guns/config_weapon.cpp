#include "config/tables/guns/config_weapon.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/core/random.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/records/skin_data.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ItemConfig, idItem, idName, levelUnlock, unlockByMission, unlockByOnwedGun, picName, dpsWeight,
         maxACC, maxCLIP, range, stability, zoomSight, recoil, shootType, price, priceType, priceSale,
         isDefault, idDes, priceUnlock, priceTypeUnlock, timeReload, powerRate, goldSkinTotalPieces,
         buffFireRate, buffClipSize, buffReloadSpeed)
CONFIG_TABLE(ConfigWeapon)

std::uint16_t ItemConfig::clipSize() const {
    // The Outbreak has a table of guns of its own, in which this gun can have another name.
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(idItem);
    const SkinData* skins = gun ? GameHub::instance()->userData->GunSkinData().Find(gun->picName) : nullptr;
    if (!skins || skins->CurrentIndex < 1) return maxCLIP;

    const auto skinsOfGun = ConfigManager::instance()->configItemSkin()->GetSkinRecords(gun->picName);
    const auto* worn = skinsOfGun.Find(skins->CurrentIndex);
    return static_cast<std::uint16_t>(maxCLIP + (worn ? (*worn)->clipSizeExt : 0));
}

void ConfigWeapon::OnDataLoaded() {
    RebuildIndexField("idItem");
    RebuildIndexField("picName");
}

ItemConfig* ConfigWeapon::GetConfigByID(int idItem) const { return FindRecordByIndex("idItem", idItem); }

ItemConfig* ConfigWeapon::GetConfigByName(std::string_view picName, bool ignoreUpper) const {
    if (!ignoreUpper) return FindRecordByIndex("picName", picName);
    const std::string name = engine::ToLower(picName);
    return FindFirst([&](const ItemConfig& gun) { return engine::ToLower(gun.picName) == name; });
}

std::vector<ItemConfig*> ConfigWeapon::GetAllConfigDefault() const {
    return FindAll([](const ItemConfig& gun) { return gun.isDefault != 0; });
}

std::vector<ItemConfig*> ConfigWeapon::GetAllGunAvailable(bool crossbow) const {
    constexpr int kRegular = 1, kCrossbow = -1;  // values of `levelUnlock`
    return FindAll([&](const ItemConfig& gun) {
        return gun.levelUnlock == kRegular || (crossbow && gun.levelUnlock == kCrossbow);
    });
}

int ConfigWeapon::GetLevelUnlockByID(int idItem) const {
    const ItemConfig* gun = FindFirst([&](const ItemConfig& item) { return item.idItem == idItem; });
    return gun ? gun->levelUnlock : -1;
}

std::string ConfigWeapon::GetPicNameFromID(int idItem) const {
    const ItemConfig* gun = GetConfigByID(idItem);
    return gun ? gun->picName : "";
}

bool ConfigWeapon::IsValidPicName(std::string_view picName) const {
    return FindFirst([&](const ItemConfig& gun) { return gun.picName == picName; });
}

int ConfigWeapon::GetMaxLevelUnlock() const {
    int highest = 0;
    for (const ItemConfig* gun : records) highest = std::max<int>(highest, gun->levelUnlock);
    return highest;
}

// ---- The next gun to unlock

std::string ConfigWeapon::GetNextNameGunpicGunUnlock(int level, int& id) const {
    id = 0;
    if (level <= 0) return "";
    const ItemConfig* next = FindFirst([&](const ItemConfig& gun) { return gun.levelUnlock - 1 == level; });
    if (!next) return "";
    id = next->idItem;
    return next->picName;
}

std::string ConfigWeapon::GetNextNameGunpicGunRecommend(int level, int& id) const {
    int unlockingLevel = GetMaxLevelUnlock();
    for (const ItemConfig* gun : records)
        if (gun->levelUnlock > level) unlockingLevel = std::min<int>(unlockingLevel, gun->levelUnlock);
    constexpr int kNoLevel = 0;  // finds no gun
    return GetNextNameGunpicGunUnlock(level > 0 ? unlockingLevel - 1 : kNoLevel, id);
}

// ---- Guns for partners in the squad raid

std::pair<int, UpgradeWeaponRecord*> ConfigWeapon::GetGunNearGun(int gunid, int otherGunId, float dps,
                                                                 float torelance, bool onlyWeakerGun,
                                                                 bool onlyWeakerLv) const {
    ConfigUpgradeWeapon& levels = *ConfigManager::instance()->configUpgradeItem();
    std::vector<int> candidates = GunsNear(gunid, otherGunId, onlyWeakerGun);
    while (!candidates.empty()) {
        const auto pick = candidates.begin() + engine::Random::Range(0, static_cast<int>(candidates.size()));
        if (UpgradeWeaponRecord* level = levels.GetLevelNearDPS(*pick, dps, torelance, onlyWeakerLv))
            return {*pick, level};
        candidates.erase(pick);
    }
    const GUNID starter = GUNID{otherGunId} == GUNID::M1911 ? GUNID::MP5 : GUNID::M1911;
    const int fallback = gunid != otherGunId ? gunid : static_cast<int>(starter);
    return {fallback, levels.GetConfigByIdLevel(fallback, /*level=*/0)};  // the level is ignored
}

// Lists `gunid` and the guns up to two rows above and below it. The table begins with the weakest gun, so
// weaker guns are above.
// - A gun can be in the list more than once, which makes it more likely to be chosen.
// - The last gun of the table is never added as a neighbour. The first is added only with an `otherGunId`.
// - With `onlyWeaker`, `gunid` itself is in the list only if no weaker gun is.
// - If the partner has `gunid` already, one of the table's first two guns takes its place.
std::vector<int> ConfigWeapon::GunsNear(int gunid, int otherGunId, bool onlyWeaker) const {
    const std::vector<ItemConfig*> guns = GetAllGunAvailable(/*crossbow=*/true);
    const int first = otherGunId == kNoOtherGun ? 1 : 0;
    const int last = static_cast<int>(guns.size()) - 2;
    std::vector<int> found;
    const auto addNeighbour = [&](int place) {
        if (place < first || place > last) return;
        // Crossbows are in the list `guns`, but have another `levelUnlock`. So they are never added here.
        if (guns[place]->levelUnlock == 1 && guns[place]->idItem != otherGunId)
            found.push_back(guns[place]->idItem);
    };
    for (int place = 0; place < static_cast<int>(guns.size()); ++place) {
        if (guns[place]->idItem != gunid) continue;
        addNeighbour(place - 1);
        addNeighbour(place - 2);
        if (!onlyWeaker) {
            addNeighbour(place + 1);
            addNeighbour(place + 2);
        }
        if (onlyWeaker && !found.empty()) continue;
        if (gunid != otherGunId)
            found.push_back(gunid);
        else if (guns[0]->idItem != otherGunId)
            found.push_back(guns[0]->idItem);
        else if (guns.size() > 1 && guns[1]->idItem != otherGunId)
            found.push_back(guns[1]->idItem);
    }
    return found;
}

}  // namespace Orvale
