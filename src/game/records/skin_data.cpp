#include "game/records/skin_data.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"

namespace Orvale {

bool SkinData::IsEnable(int skinIndex) const {
    const ConfigWeapon* guns = ConfigManager::instance()->configItem();
    const ItemConfig* gun = guns ? guns->GetConfigByID(GunID) : nullptr;
    if (!gun) return false;
    const auto skins = ConfigManager::instance()->configItemSkin()->GetSkinRecords(gun->picName);
    const auto* skin = skins.Find(skinIndex);
    const int* parts = PartInfo.Find(skinIndex);
    return skin && parts ? *parts >= (*skin)->numOfPart : skinIndex == 0;
}

}  // namespace Orvale
