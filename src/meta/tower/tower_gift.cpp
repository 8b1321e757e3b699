#include "meta/tower/tower_gift.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"

namespace Orvale {

std::optional<TowerGift> TowerGift::Named(const std::string& gift) {
    if (gift.empty()) return {};
    ConfigManager& tables = *ConfigManager::instance();
    const std::size_t underscore = gift.find('_');
    if (underscore != std::string::npos) {
        const std::string gunName = gift.substr(0, underscore);
        const int skinId = std::atoi(gift.c_str() + underscore + 1);
        const WeaponSkinRecord* skin = tables.configItemSkin()->GetSkinRecord(gunName, skinId);
        if (!skin) return {};
        return TowerGift{
            .picName = skin->picName, .sprite = gift, .skin = skin->index, .nameId = skin->nameID};
    }
    // `ignoreUpper`: "ak47" finds the gun "AK47", too.
    const ItemConfig* gun = tables.configItem()->GetConfigByName(gift, /*ignoreUpper=*/true);
    if (!gun) return {};
    return TowerGift{.picName = gun->picName, .sprite = gun->picName, .skin = 0, .nameId = gun->idName};
}

std::string TowerGift::Title() const { return engine::ToUpper(DUtil::GetString(nameId)); }

}  // namespace Orvale
