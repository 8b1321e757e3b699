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

// Gives a dead animal a spin, so that it falls onto its side. Without the spin, the animal would sink onto
// its belly and lie there with its head up. The side is random, or the other one if there is no room. On the
// ground it tips over its feet. In the air it turns about its middle, and twice as fast, because it lands
// soon.
void ZombieSpecialNew::Topple() {
    constexpr auto kLeansOn =
        DDefine::WallLayerMask | engine::LayerMask::Of(DLayer::StaticObject, DLayer::DynamicObject);
    const Vec3 middle = Position() + Vec3::Up();
    const bool fallsRight = engine::RandomSource(Id()).Range(0, 2) != 0;
    Vec3 side = Object().Right() * (fallsRight ? 1.0f : -1.0f);
    constexpr float kRoom = 2, kThickness = 0.4f;  // metres
    if (IsBlocked(middle, middle + side * kRoom, kLeansOn, kThickness)) side = -side;
    // The animal stands if there is ground within this distance below any of its bones.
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
