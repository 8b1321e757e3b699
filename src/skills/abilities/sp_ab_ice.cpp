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

// Freezes all enemies around `hitPoint`. The enemy whom a shot has hit gets no special treatment: he is
// frozen only if he stands near enough, too.
void SpAbIce::OnFirstHit(PlayerController& player, SceneObject* /*hitObject*/, Vec3 hitPoint,
                         bool /*powerFirstBullet*/) {
    FindZombies(/*hitObject=*/nullptr, hitPoint);
    // Seconds, from the skin of the player's gun; with 0, the ability's own time counts.
    const int freezeTime = ToInt(GunSkinManager::GetFreezeTime(player.gun->gunID));
    // InitializeSpAb hits the enemy and freezes him. If he dies, isRagdoll throws his body away.
    for (const auto& [distance, zombie] : std::vector(zombiesAffected))
        if (zombie->zombieSbApEffControl)  // shows what an element does to the enemy
            zombie->zombieSbApEffControl->InitializeSpAb(player, *fireSpABConfig, hitPoint, skilltype,
                                                         /*isRagdoll=*/true, freezeTime);
    onfinishedUserSpAb();
}

}  // namespace Orvale
