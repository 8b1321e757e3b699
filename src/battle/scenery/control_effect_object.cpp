#include "battle/scenery/control_effect_object.h"

#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(ControlEffectObject, effectType)

namespace {

constexpr int kMostImpactsPerFrame = 5;
constexpr float kTowardsPlayer = 0.25f;  // so that the surface hides none of it

constexpr std::pair<EffectType, ParticleEffects::Slot ParticleEffects::*> kImpacts[] = {
    {EffectType::Wall, &ParticleEffects::effBulletHitWall_Far},
    {EffectType::Iron, &ParticleEffects::effBulletHitWall_Metal_Far},
    {EffectType::Ground, &ParticleEffects::effBulletHitGround_01},
    {EffectType::Leaf, &ParticleEffects::effBulletHitLeaf},
    {EffectType::Water, &ParticleEffects::effBulletHitWater},
    {EffectType::Wood, &ParticleEffects::effBulletHitWood},
    {EffectType::Sand, &ParticleEffects::effBulletHitSand},
};

}  // namespace

void ControlEffectObject::BeHit(PlayerController& player, const BulletHit& hit, GunType, float) {
    if (std::exchange(curFrameCount, engine::Time::Frame()) != engine::Time::Frame()) numTrail = 0;
    if (++numTrail > kMostImpactsPerFrame) return;
    const engine::Vec3 back = (player.Position() - hit.hitPosition).Normalized();
    const engine::Vec3 point = hit.hitPosition + back * kTowardsPlayer;
    const ParticleEffects* effects = ParticleEffects::instance().Get();
    for (const auto& [surface, slot] : kImpacts) {
        if (surface != effectType || !effects) continue;
        EnvHitEff& impact = *(effects->*slot);
        impact.Object().SetPlace(point,
                                 engine::Rotation::Look(hit.normal == engine::Vec3{} ? back : hit.normal));
        impact.Emit();
    }
    SoundManager::instance()->BulletFreeHit(effectType, point);
}

}  // namespace Orvale
