#include "guns/gun_skin_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "core/list_extensions.h"
#include "engine/core/random.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

constexpr int kMostDetailLinesThatCount = 4;

std::string PicNameOfGun(int gunId) {
    return ConfigManager::instance()->configItem()->GetPicNameFromID(gunId);
}

// Null for the gun's own look.
const WeaponSkinRecord* SkinOfGun(std::string_view picName, int skinIndex) {
    if (skinIndex == GunSkinManager::kWornSkin)
        if (const SkinData* skins = DSystem::instance()->userData->GunSkinData().Find(picName))
            skinIndex = skins->CurrentIndex;
    return skinIndex > 0 ? ConfigManager::instance()->configItemSkin()->GetSkinRecord(picName, skinIndex)
                         : nullptr;
}

template <class T>
T OfWornSkin(int gunId, T WeaponSkinRecord::*column) {
    const WeaponSkinRecord* skin = SkinOfGun(PicNameOfGun(gunId), GunSkinManager::kWornSkin);
    return skin ? skin->*column : T{};
}

}  // namespace

int GunSkinManager::GetCurSkinIndex(int gunId) {
    const SkinData* skins = DSystem::instance()->userData->GunSkinData().Find(PicNameOfGun(gunId));
    return skins ? std::max(skins->CurrentIndex, 0) : 0;
}

float GunSkinManager::GetFreezeTime(int gunId) { return OfWornSkin(gunId, &WeaponSkinRecord::freezeTime); }
int GunSkinManager::GetHeadShotCashBonus(int gunId) {
    return OfWornSkin(gunId, &WeaponSkinRecord::headshotCashBonus);
}
int GunSkinManager::GetBuffStarLevel(int gunId) {
    return OfWornSkin(gunId, &WeaponSkinRecord::buffStarLevel);
}

std::string GunSkinManager::LookName(std::string_view picName, int skinIndex) {
    return skinIndex > 0 ? engine::Format("{0}_{1}", picName, skinIndex) : std::string(picName);
}

std::pair<std::string, int> GunSkinManager::GunAndSkinOf(std::string_view lookName) {
    const auto parts = engine::Split(lookName, "_");
    return {parts[0], parts.size() == 2 ? engine::ParseInt(parts[1]).value_or(0) : 0};
}

int GunSkinManager::GetNameID(int gunId, int skinIndex) { return GetNameID(PicNameOfGun(gunId), skinIndex); }

int GunSkinManager::GetNameID(std::string_view picName, int skinIndex) {
    if (const WeaponSkinRecord* skin = SkinOfGun(picName, skinIndex)) return skin->nameID;
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(picName);
    return gun ? gun->idName : 0;
}

std::string GunSkinManager::GetSpriteName(int gunId, int skinIndex) {
    return GetSpriteName(PicNameOfGun(gunId), DSystem::instance()->CheckHaveGun(gunId) ? skinIndex : 0);
}

std::string GunSkinManager::GetSpriteName(std::string_view picName, int skinIndex) {
    const WeaponSkinRecord* skin = SkinOfGun(picName, skinIndex);
    return LookName(picName, skin ? skin->index : 0);
}

bool GunSkinManager::CheckGunHaveSkin(int gunId) {
    return !ConfigManager::instance()->configItemSkin()->GetSkinRecords(PicNameOfGun(gunId)).empty();
}

std::vector<WeaponSkinRecord*> GunSkinManager::GetListGunSkinCanRandomInLootBox() {
    const DSystem& game = *DSystem::instance();
    return ConfigManager::instance()->configItemSkin()->FindAll([&](const WeaponSkinRecord& skin) {
        const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(skin.picName);
        return gun && (game.level() >= gun->levelUnlock || game.CheckHaveGun(gun->idItem));
    });
}

WeaponSkinRecord* GunSkinManager::GetBestSkinForSale(
    const engine::OrderedMap<int, WeaponSkinRecord*>& skins) {
    constexpr int kWorthOfOwnedSkin = -1;  // less than that of any other skin
    std::vector<WeaponSkinRecord*> candidates;
    int best = kWorthOfOwnedSkin;
    for (const auto& [index, skin] : skins) {
        // In spite of its name, `detailID` is a list with an entry for each line of the description.
        const auto lines = std::ranges::count_if(engine::Split(skin->detailID, ";"),
                                                 [](const auto& line) { return !line.empty(); });
        const int worth = DSystem::instance()->isOwnedGunSkin(skin->picName, index)
                              ? kWorthOfOwnedSkin
                              : std::min(static_cast<int>(lines), kMostDetailLinesThatCount);
        if (worth > best) candidates.clear();
        best = std::max(best, worth);
        if (worth == best) candidates.push_back(skin);
    }
    return ListExtensions::RandomElement(candidates);
}

std::string DroneSkinManager::GetSpriteName(int droneId, int skinIndex) {
    ConfigManager& tables = *ConfigManager::instance();
    const DroneConfig* drone =
        tables.configDrone()->FindFirst([&](const auto& row) { return row.idItem == droneId; });
    if (!drone) return {};
    if (skinIndex == GunSkinManager::kWornSkin)
        skinIndex = DSystem::instance()->userData->GetDroneDataIndex(drone);
    const bool isKnown = skinIndex > 0 && tables.configDroneSkin()->GetSkinRecord(drone->picName, skinIndex);
    return GunSkinManager::LookName(drone->picName, isKnown ? skinIndex : 0);
}

}  // namespace Orvale
