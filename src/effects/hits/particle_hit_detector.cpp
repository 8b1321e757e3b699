#include "effects/hits/particle_hit_detector.h"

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
struct LastStain {
    float time = -engine::kInfinity;
    engine::Vec3 place = engine::Vec3::One() * engine::kInfinity;
};
engine::PerRun<LastStain> last;
}  // namespace

void ParticleHitDetector::OnCreate() {
    if (!hitParticle) hitParticle = Get<engine::ParticleSystem>();
    if (const auto colour = Get<Eff_ChangeParColor>()) isGreen = colour->IsForcedGreen();
    hitParticle->landed.Add(this, &ParticleHitDetector::OnLanded);
}

void ParticleHitDetector::OnLanded(const engine::RaycastHit& hit) {
    const float now = engine::Time::Now();
    if (now - last->time <= minTimeBetweenEffects ||
        Distance(hit.point, last->place) <= minDistanceBetweenEffects || AutoDetectCountry::IsKR() ||
        (probabilityToSpawnBlood < 1 && engine::Random::Value() > probabilityToSpawnBlood))
        return;
    ZombieEffect::instance()->SpawnBloodGroundNoRaycast(hit.point, hit.normal, isGreen);
    *last = {now, hit.point};
}

}  // namespace Orvale
