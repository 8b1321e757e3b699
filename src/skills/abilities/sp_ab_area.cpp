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

float ReachFactor(const ZombieBase& zombie) {
    using enum ZombieModel;
    const ZombieModel model = zombie.GetZombieType();
    if (IsOneOf(model, {Sailor2022, Queen, RipperBoss2023})) return 1;
    const Vec3 scale = zombie.Object().LocalScale();
    return zombie.traits->isVehicle ? 3 : model == Piranhas ? 2 : std::max({scale.x, scale.y, scale.z});
}

}  // namespace

void SpAbArea::FindZombies(SceneObject* hitObject, Vec3 hitPoint) {
    zombiesAffected.clear();
    const Ref<ZombieBase> struck = hitObject ? hitObject->Get<ZombieBase>() : nullptr;
    if (struck && !struck->isDead()) zombiesAffected.push_back({0, struck});
    for (const Ref<ZombieBase>& zombie : ZombiePoolManager::Instance()->zombiesSpawned) {
        if (zombie == struck || !zombie->IsInitialized() || zombie->isDead() || zombie->isDeadAlready)
            continue;
        const float reach = fireSpABConfig->areaOfEffect * ReachFactor(*zombie);
        for (const Ref<SceneObject>& point : zombie->listDetectExplosion) {
            const float distance = Distance(point->Position(), hitPoint);
            if (distance >= reach) continue;
            zombiesAffected.push_back({distance, zombie});
            break;
        }
    }
    std::ranges::stable_sort(zombiesAffected, {}, &ZombieSkillAffect::distance);
}

void SpAbArea::OnFirstHit(PlayerController& player, SceneObject* hitObject, Vec3 hitPoint,
                          bool powerFirstBullet) {
    FindZombies(hitObject, hitPoint);
    // A death may set off this very ability again, with another list and another damage.
    const std::vector<ZombieSkillAffect> reached = zombiesAffected;
    const SkillSpAbConfig config = *fireSpABConfig;
    for (auto each = reached.rbegin(); each != reached.rend(); ++each)
        each->zombie->zombieSbApEffControl->InitializeSpAb(player, config, hitPoint, skilltype, true, 0, 0,
                                                           this, powerFirstBullet);
    zombiesAffected = reached;
    if (!reached.empty()) {
        player.gun->hasHitZombie = true;
        player.gun->FireDoneEnd();
    }
    ShowImpact(hitPoint);
    onfinishedUserSpAb();
}

void SpAbArea::OnFirstHit(PlayerController& player) { OnFirstHit(player, nullptr, player.Position(), false); }

}  // namespace Orvale
