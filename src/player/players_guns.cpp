#include "player/players_guns.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "guns/gun_skin_manager.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "player/player_controller.h"

namespace Orvale {

namespace {
// The data of a team-mate in a squad raid, or null for the user. A hologram counts as its owner.
const RaidbossPlayerInfo* TeamMate(const PlayerController& player) {
    const PlayerController& owner = player.isHologram ? *player.hologramOwner : player;
    return owner.IsMain() ? nullptr : &RaidbossPlayerInfo::Of(owner.id);
}
}  // namespace

UpgradeWeaponRecord* PlayersGuns::InSlot(const PlayerController& player, int slot) {
    const RaidbossPlayerInfo* const mate = TeamMate(player);
    if (!mate) return DSystem::instance()->GetCurEquipedGun(slot);
    const bool isFirst = slot == DataPlayerDefault::Default_SlotEqui1;
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(
        isFirst ? mate->mainGunId : mate->subGunId, isFirst ? mate->gundLv : mate->subGundLv);
}

int PlayersGuns::SkinOf(const PlayerController& player, int gun) {
    const RaidbossPlayerInfo* const mate = TeamMate(player);
    if (!mate) return GunSkinManager::GetCurSkinIndex(gun);
    return gun == mate->mainGunId ? mate->skinId : mate->subSkinId;  // a team-mate has only two guns
}

}  // namespace Orvale
