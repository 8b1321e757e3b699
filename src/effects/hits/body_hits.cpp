#include "effects/hits/body_hits.h"

#include "engine/render/particle_system.h"
#include "services/auto_detect_country.h"

namespace Orvale {

DESCRIBE(Eff_BeShot_01, bloodSplatPlacer, splashyBloodDrops, splash, splash2, splash3, bl03, bl04, bl05,
         startSize)

void Eff_BeShot_01::Emit() {
    if (!AutoDetectCountry::IsKR())
        Fire({{bloodSplatPlacer, kPlayed}, {splash, bl03}, {splash2, bl04}, {splash3, bl05}});
}
void Eff_BeShot_01::Play() { Fire({{bloodSplatPlacer, kPlayed}, {splashyBloodDrops, kPlayed}}); }
void Eff_BeShot_01::SetSizeEff(float size) {
    constexpr float kUsualSize = 0.7f;
    startSize = size;
    const float newSize = size == 0 ? kUsualSize : size;
    if (bloodSplatPlacer) bloodSplatPlacer->SetSize({newSize, newSize});
}

DESCRIBE(Eff_BeShot_02, bloodSplatPlacer, splashyBloodDrops, splash, bl01, bl02, bl03)

void Eff_BeShot_02::Emit() {
    if (!AutoDetectCountry::IsKR())
        Fire({{bloodSplatPlacer, bl01}, {splashyBloodDrops, bl02}, {splash, bl03}});
}
void Eff_BeShot_02::Play() { Fire({{bloodSplatPlacer, kPlayed}, {splashyBloodDrops, kPlayed}}); }

DESCRIBE(Eff_BeShot_Simple, particles, countEmit)

void Eff_BeShot_Simple::Emit() {
    for (const Particles& system : particles) Fire({{system, countEmit}});
}
void Eff_BeShot_Simple::Play() {
    for (const Particles& system : particles) Fire({{system, kPlayed}});
}

DESCRIBE(Eff_ZombieExplosion, core, smoke, mesh)

void Eff_ZombieExplosion::Emit() { Fire({{core, 2}, {smoke, 15}, {mesh, 10}}); }

DESCRIBE(Eff_ParasiteBurst, meshDrop, blood, splatVelocity, splatDirection, cone, radial, droplet)

void Eff_ParasiteBurst::Emit() {
    for (const Particles& system : {meshDrop, blood, splatVelocity, splatDirection, cone, radial, droplet})
        Fire({{system, kPlayed}});
}

DESCRIBE(Eff_ParasiteDead, burstEff)

void Eff_ParasiteDead::Emit() { Fire({{burstEff, 5}}); }
void Eff_ParasiteDead::Play() { Fire({{burstEff, kPlayed}}); }

}  // namespace Orvale
