#include "effects/hits/particle_hit_detector.h"

#include "core/global_layers_mask.h"
#include "effects/hits/eff_change_par_color.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "services/auto_detect_country.h"
#include "zombies/zombie_effect.h"

namespace Orvale {

DESCRIBE(ParticleHitDetector, hitParticle, minTimeBetweenEffects, minDistanceBetweenEffects,
         probabilityToSpawnBlood, isGreen)

namespace {
// All detectors share the last stain, so their limits apply to all stains together.
struct LastStain {
    float time = -engine::kInfinity;
    engine::Vec3 place = engine::Vec3::One() * engine::kInfinity;
};
engine::PerRun<LastStain> last;
}  // namespace

void ParticleHitDetector::OnCreate() {
    if (!hitParticle) hitParticle = Get<engine::ParticleSystem>();
    if (const auto colour = Get<Eff_ChangeParColor>()) isGreen = colour->IsForcedGreen();
}

void ParticleHitDetector::OnFrame() {
    constexpr float kTouches = 0.12f;  // metres from the ground; a drop falls about as far in a frame
    const float now = engine::Time::Now();
    if (now - last->time <= minTimeBetweenEffects || AutoDetectCountry::IsKR()) return;
    for (const engine::Vec3 drop : hitParticle->LivingPlaces()) {
        const auto ground =
            engine::Physics::Raycast(drop + engine::Vec3::Up() * kTouches, engine::Vec3::Up() * -1,
                                     2 * kTouches, GlobalLayersMask::GroundMask);
        if (!ground || Distance(ground->point, last->place) <= minDistanceBetweenEffects) continue;
        const bool leavesNoStain =
            probabilityToSpawnBlood < 1 && engine::Random::Value() > probabilityToSpawnBlood;
        if (leavesNoStain) continue;
        ZombieEffect::instance()->SpawnBloodGroundNoRaycast(ground->point, ground->normal, isGreen);
        *last = {now, ground->point};
        return;
    }
}

}  // namespace Orvale
