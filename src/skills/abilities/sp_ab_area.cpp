#include "skills/abilities/sp_ab_area.h"

#include <algorithm>

#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

namespace {

// A blast reaches a large enemy from this many times its usual radius. Usually that is the factor by which he
// is scaled up. Three bosses are exceptions: their scale makes no difference.
float ReachFactor(const ZombieBase& zombie) {
    using enum ZombieModel;
    constexpr float kVehicle = 3, kSwarmOfPiranhas = 2;
    const ZombieModel model = zombie.GetZombieType();
    if (IsOneOf(model, {Sailor2022, Queen, RipperBoss2023})) return 1;
    if (zombie.traits->isVehicle) return kVehicle;
    if (model == Piranhas) return kSwarmOfPiranhas;
    const Vec3 scale = zombie.Object().LocalScale();
    return std::max({scale.x, scale.y, scale.z});
}

}  // namespace

void SpAbArea::FindZombies(SceneObject* hitObject, Vec3 hitPoint) {
    zombiesAffected.clear();
    const Ref<ZombieBase> struck = hitObject ? hitObject->Get<ZombieBase>() : nullptr;
    if (struck && !struck->isDead()) zombiesAffected.push_back({/*distance=*/0, struck});
    for (const Ref<ZombieBase>& zombie : ZombiePoolManager::Instance()->zombiesSpawned) {
        // isDead() means that no health is left, isDeadAlready that the battle has counted the death.
        if (zombie == struck || !zombie->IsInitialized() || zombie->isDead() || zombie->isDeadAlready)
            continue;
        const float reach = fireSpABConfig->areaOfEffect * ReachFactor(*zombie);
        // An enemy is reached if one of these points on his body is near enough.
        for (const Ref<SceneObject>& point : zombie->listDetectExplosion) {
            const float distance = Distance(point->Position(), hitPoint);
            if (distance >= reach) continue;
            zombiesAffected.push_back({distance, zombie});
            break;
        }
    }
    std::ranges::stable_sort(zombiesAffected, {}, &ZombieSkillAffect::distance);
}

// The whole explosion, in spite of the name: hits all enemies around `hitPoint`.
void SpAbArea::OnFirstHit(PlayerController& player, SceneObject* hitObject, Vec3 hitPoint,
                          bool powerFirstBullet) {
    FindZombies(hitObject, hitPoint);
    // An enemy who dies of this blast may cause another one with the same ability. That changes the list and
    // the damage, so this blast works with copies.
    const std::vector<ZombieSkillAffect> reached = zombiesAffected;
    const SkillSpAbConfig config = *fireSpABConfig;
    constexpr bool kIsRagdoll = true;  // the blast throws dead bodies away
    // InitializeSpAb hits an enemy and starts the effect of the element. With a `freezeTime` of 0, the effect
    // lasts as long as `config` says. The farthest enemy is hit first.
    for (auto entry = reached.rbegin(); entry != reached.rend(); ++entry)
        entry->zombie->zombieSbApEffControl->InitializeSpAb(player, config, hitPoint, skilltype, kIsRagdoll,
                                                            /*freezeTime=*/0, /*rootTime=*/0, this,
                                                            powerFirstBullet);
    zombiesAffected = reached;  // the callbacks below count the enemies in this list
    if (!reached.empty()) {     // counts as a hit of the gun, for a skill that counts hits (Cybernetik)
        player.gun->hasHitZombie = true;
        player.gun->FireDoneEnd();
    }
    ShowImpact(hitPoint);
    onfinishedUserSpAb();
}

void SpAbArea::OnFirstHit(PlayerController& player) {
    OnFirstHit(player, /*hitObject=*/nullptr, player.Position(), /*powerFirstBullet=*/false);
}

}  // namespace Orvale
