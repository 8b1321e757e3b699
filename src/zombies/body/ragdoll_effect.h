#pragma once

#include "engine/core/enum_info.h"
#include "engine/math/vector.h"

namespace Orvale {

DESCRIBED_ENUM(RagdollEffectType, int, None = 0, Force = 1, Explosion = 2, Mix = 3, FallDown = 4)

// The deaths after which a body may fall loosely.
DESCRIBED_ENUM(RagdollState, int, None = 0, DeadNormally = 1, DeadByShortGun = 2, DeadSpecialState = 4,
               DeadBySkill = 8, All = 15)
ENUM_FLAGS(RagdollState)

DESCRIBED_ENUM(RagdollBoneType, int, HumanBone = 0, FlyHead = 1, Dog = 2, Desmodus = 3, Bat = 4, Deer = 5,
               Crocodile = 6, Hedgehog = 7, None = 8)

// The push that a falling body gets.
struct RagdollEffect {
    void SetForceEffect(engine::Vec3 mforce, engine::Vec3 mPoint) {
        type = RagdollEffectType::Force;
        force = mforce * 0.7f;
        forcePoint = mPoint;
    }
    void SetExplosionEffect(float exforce, engine::Vec3 mPoint, float exRadius) {
        type = RagdollEffectType::Explosion;
        explosionPoint = mPoint;
        explosionForce = exforce;
        explosionRadius = exRadius;
    }
    void SetMixEffect(engine::Vec3 mforce, engine::Vec3 mPoint, float exforce, engine::Vec3 exPoint,
                      float exRadius) {
        SetExplosionEffect(exforce, {exPoint.x, -1, exPoint.z}, exRadius);
        type = RagdollEffectType::Mix;
        force = mforce;
        forcePoint = mPoint;
    }

    RagdollEffectType type = RagdollEffectType::None;
    engine::Vec3 force, forcePoint, explosionPoint;
    float explosionForce = 0, explosionRadius = 0;
};

}  // namespace Orvale
