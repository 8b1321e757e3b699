#pragma once

#include "engine/core/enum_info.h"
#include "engine/math/vector.h"

namespace Orvale {

// How the body is pushed. None and FallDown don't push it at all.
DESCRIBED_ENUM(RagdollEffectType, int, None = 0, Force = 1, Explosion = 2, Mix = 3, FallDown = 4)

// The kinds of death after which a body may become a ragdoll. DeadByShortGun is a death by a hit that
// throws the body, whatever the weapon. DeadSpecialState is a death while the enemy comes in, gets up or
// burns.
DESCRIBED_ENUM(RagdollState, int, None = 0, DeadNormally = 1, DeadByShortGun = 2, DeadSpecialState = 4,
               DeadBySkill = 8, All = 15)
ENUM_FLAGS(RagdollState)

// Which skeleton the ragdoll is made for. None: the enemy never becomes a ragdoll.
DESCRIBED_ENUM(RagdollBoneType, int, HumanBone = 0, FlyHead = 1, Dog = 2, Desmodus = 3, Bat = 4, Deer = 5,
               Crocodile = 6, Hedgehog = 7, None = 8)

// The push that a body gets when it becomes a ragdoll. Classic enemies get it from ZombieRagdoll, the newer
// ones from ZombieNormalNew.
struct RagdollEffect {
    void SetForceEffect(engine::Vec3 mforce, engine::Vec3 mPoint) {
        constexpr float kShareOfForce = 0.7f;  // with more the bodies fly farther
        type = RagdollEffectType::Force;
        force = mforce * kShareOfForce;
        forcePoint = mPoint;
    }
    void SetExplosionEffect(float exforce, engine::Vec3 mPoint, float exRadius) {
        type = RagdollEffectType::Explosion;
        explosionPoint = mPoint;
        explosionForce = exforce;
        explosionRadius = exRadius;
    }
    // A force together with an explosion. Only the force takes effect: the explosion's values are stored, but
    // the code that pushes a ragdoll reads them only for RagdollEffectType::Explosion.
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
