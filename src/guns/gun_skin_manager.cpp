#include "guns/gun_skin_manager.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

int GunSkinManager::GetCurSkinIndex(int gunId) {
    const std::string picName = ConfigManager::instance()->configItem()->GetPicNameFromID(gunId);
    const SkinData* skins = DSystem::instance()->userData->GunSkinData().Find(picName);
    return skins ? skins->CurrentIndex : 0;
}

float GunSkinManager::GetFreezeTime(int gunId) {
    ConfigManager& tables = *ConfigManager::instance();
    const WeaponSkinRecord* skin = tables.configItemSkin()->GetSkinRecord(
        tables.configItem()->GetPicNameFromID(gunId), GetCurSkinIndex(gunId));
    return skin ? skin->freezeTime : 0;
}

}  // namespace Orvale
