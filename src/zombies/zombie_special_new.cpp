#include "zombies/zombie_special_new.h"

#include <algorithm>

#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/physics/ragdoll.h"
#include "game/helpers/d_define.h"
#include "terms/d_layer.h"

namespace Orvale {

DESCRIBE(ZombieSpecialNew, attackRange, hpObject, animatorPath, topple)
DESCRIBE(BurstingZombie, boomExplore)

bool ZombieSpecialNew::IsTargetReached(bool raycast) {
    return attackRange > 0 ? curDistanceToTarget < attackRange : ZombieNormalNew::IsTargetReached(raycast);
}

void ZombieSpecialNew::SetRagdollEnable(bool on) {
    const bool falls = on && topple > 0 && !Get<engine::Ragdoll>()->IsLimp();
    ZombieNormalNew::SetRagdollEnable(on);
    if (falls) Topple();
}

// Left to itself a beast would sink onto its belly and lie there with its head up. It falls onto its side,
// where there is room. On the ground it tips over its feet, in the air it turns about its middle,
// and faster, as it soon lands.
void ZombieSpecialNew::Topple() {
    constexpr auto kLeansOn =
        DDefine::WallLayerMask | engine::LayerMask::Of(DLayer::StaticObject, DLayer::DynamicObject);
    const Vec3 middle = Position() + Vec3::Up();
    Vec3 side = Object().Right() * (engine::RandomSource(Id()).Range(0, 2) ? 1.0f : -1.0f);
    if (IsBlocked(middle, middle + side * 2, kLeansOn, 0.4f)) side = -side;
    const Vec3 down = Vec3::Up() * (-0.55f * Object().Scale().y);
    const bool stands = std::ranges::any_of(BipRigidbodies, [&](const auto& body) {
        return IsBlocked(body->Position(), body->Position() + down, DDefine::WallLayerMask);
    });
    const Vec3 pivot = stands ? Position() : Pelvis->Position();
    const Vec3 spin = Cross(Vec3::Up(), side) * (stands ? topple : 2 * topple);
    for (const auto& body : BipRigidbodies) {
        body->SetVelocity(body->Velocity() + Cross(spin, body->Position() - pivot));
        body->SetSpin(body->Spin() + spin);
    }
}

void BurstingZombie::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready) return;
    animator->SetEnabled(false);
    DeadEffect();
    DespawnNextFrame();
    StopAndDie(part, skill, strength, skillType);
}

void BurstingZombie::DeadEffect() {
    if (const auto burst = EffectPoolManager::instance()->SpawnEff(boomExplore))
        burst->SetPosition(Pelvis->Position());
}

void BurstingZombie::Splatter() {
    if (const auto splat = EffectPoolManager::instance()->SpawnEff("Effects/Ef_ZombieGeckoExplosion"))
        splat->SetPlace(Position(), Turn());
}

}  // namespace Orvale
