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
    // The short-time event has a table of its own, where a gun can have another name.
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(idItem);
    const SkinData* skins = gun ? GameHub::instance()->userData->GunSkinData().Find(gun->picName) : nullptr;
    if (!skins || skins->CurrentIndex < 1) return maxCLIP;

    const auto all = ConfigManager::instance()->configItemSkin()->GetSkinRecords(gun->picName);
    const auto* worn = all.Find(skins->CurrentIndex);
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
    return FindAll(
        [&](const ItemConfig& gun) { return gun.levelUnlock == 1 || (crossbow && gun.levelUnlock == -1); });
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

// ---- Recommendations

std::string ConfigWeapon::GetNextNameGunpicGunUnlock(int level, int& id) const {
    id = 0;
    if (level <= 0) return "";
    const ItemConfig* next = FindFirst([&](const ItemConfig& gun) { return gun.levelUnlock - 1 == level; });
    if (!next) return "";
    id = next->idItem;
    return next->picName;
}

std::string ConfigWeapon::GetNextNameGunpicGunRecommend(int level, int& id) const {
    int next = GetMaxLevelUnlock();
    for (const ItemConfig* gun : records)
        if (gun->levelUnlock > level) next = std::min<int>(next, gun->levelUnlock);
    return GetNextNameGunpicGunUnlock(level > 0 ? next - 1 : 0, id);
}

std::pair<int, UpgradeWeaponRecord*> ConfigWeapon::GetGunNearGun(int gunid, int otherGunId, float dps,
                                                                 float torelance, bool onlyWeakerGun,
                                                                 bool onlyWeakerLv) const {
    ConfigUpgradeWeapon& levels = *ConfigManager::instance()->configUpgradeItem();
    std::vector<int> near = GunsNear(gunid, otherGunId, onlyWeakerGun);
    while (!near.empty()) {
        const auto pick = near.begin() + engine::Random::Range(0, static_cast<int>(near.size()));
        if (UpgradeWeaponRecord* level = levels.GetLevelNearDPS(*pick, dps, torelance, onlyWeakerLv))
            return {*pick, level};
        near.erase(pick);
    }
    const GUNID other = GUNID{otherGunId} == GUNID::M1911 ? GUNID::MP5 : GUNID::M1911;
    const int fallback = gunid != otherGunId ? gunid : static_cast<int>(other);
    return {fallback, levels.GetConfigByIdLevel(fallback, 0)};
}

// A gun can be in the list more than once, and is then the likelier pick. The last of all guns
// never is, and the first only where another gun is to be avoided.
std::vector<int> ConfigWeapon::GunsNear(int gunid, int otherGunId, bool onlyWeaker) const {
    const std::vector<ItemConfig*> all = GetAllGunAvailable(true);
    const int first = otherGunId == kNoOtherGun ? 1 : 0;
    const int last = static_cast<int>(all.size()) - 2;

    std::vector<int> near;
    const auto addNeighbour = [&](int place) {
        if (place < first || place > last) return;
        if (all[place]->levelUnlock == 1 && all[place]->idItem != otherGunId)
            near.push_back(all[place]->idItem);
    };
    for (int place = 0; place < static_cast<int>(all.size()); ++place) {
        if (all[place]->idItem != gunid) continue;
        addNeighbour(place - 1);
        addNeighbour(place - 2);
        if (!onlyWeaker) {
            addNeighbour(place + 1);
            addNeighbour(place + 2);
        }
        if (onlyWeaker && !near.empty()) continue;
        if (gunid != otherGunId)
            near.push_back(gunid);
        else if (all[0]->idItem != otherGunId)
            near.push_back(all[0]->idItem);
        else if (all.size() > 1 && all[1]->idItem != otherGunId)
            near.push_back(all[1]->idItem);
    }
    return near;
}

}  // namespace Orvale
