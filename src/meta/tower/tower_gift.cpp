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
    if (const std::size_t cut = gift.find('_'); cut != std::string::npos) {
        const WeaponSkinRecord* skin =
            tables.configItemSkin()->GetSkinRecord(gift.substr(0, cut), std::atoi(gift.c_str() + cut + 1));
        if (skin) return TowerGift{skin->picName, gift, skin->index, skin->nameID};
    } else if (const ItemConfig* gun = tables.configItem()->GetConfigByName(gift, true)) {
        return TowerGift{gun->picName, gun->picName, 0, gun->idName};
    }
    return {};
}

std::string TowerGift::Title() const { return engine::ToUpper(DUtil::GetString(nameId)); }

}  // namespace Orvale
