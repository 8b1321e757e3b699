#include "skills/abilities/sp_ab_ice.h"

#include "config/tables/guns/config_skill_sp_ab.h"
#include "engine/core/log.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using namespace engine;

void SpAbIce::Initialize() {
    skilltype = Skill_Type::Ice;
    SpAb::Initialize();
}

void SpAbIce::FindZombies(SceneObject* hitObject, Vec3 hitPoint) {
    zombiesAffected.clear();
    for (const Ref<ZombieBase>& zombie : ZombiePoolManager::Instance()->zombiesSpawned) {
        if (!zombie->IsInitialized() || zombie->isDead()) continue;
        const float distance = &zombie->Object() == hitObject ? 0 : Distance(zombie->Position(), hitPoint);
        if (distance < fireSpABConfig->areaOfEffect) zombiesAffected.push_back({distance, zombie});
    }
}

void SpAbIce::OnFirstHit(PlayerController& player, SceneObject*, Vec3 hitPoint, bool) {
    FindZombies(nullptr, hitPoint);
    const int freezeTime = ToInt(GunSkinManager::GetFreezeTime(player.gun->gunID));
    for (const auto& [distance, zombie] : std::vector(zombiesAffected))
        if (zombie->zombieSbApEffControl)
            zombie->zombieSbApEffControl->InitializeSpAb(player, *fireSpABConfig, hitPoint, skilltype, true,
                                                         freezeTime);
    onfinishedUserSpAb();
}

}  // namespace Orvale
