#include "effects/hits/env_hit_eff.h"

#include "effects/particle_activaton_controller.h"
#include "engine/render/particle_system.h"

namespace Orvale {

DESCRIBE(EnvHitEff, Emit)

void EnvHitEff::Fire(std::initializer_list<Burst> bursts) {
    if (const auto& controller = ParticleActivatonController::instance())
        for (const Burst& burst : bursts)
            if (burst.system) controller->Active(burst.system);
    FireDirectly(bursts);
}

void EnvHitEff::FireDirectly(std::initializer_list<Burst> bursts) {
    for (const auto& [system, count] : bursts) {
        if (!system) continue;
        if (count == kPlayed)
            system->Play();
        else
            system->Emit(count);
    }
}

}  // namespace Orvale
