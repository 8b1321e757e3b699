/*
 * Raises the order of the particle systems by 10 once, at the scene start; adding instead of
 * setting keeps their order among themselves.
 */
#include "unused/effects/scenery/sc_ef_dis_wake_up_01.h"

#include "engine/render/particle_system.h"

namespace Orvale {

using engine::ParticleSystem;

DESCRIBE(SC_EF_DisWakeUp_01)

void SC_EF_DisWakeUp_01::OnSceneStart() {
    constexpr int kOverOthers = 10;
    for (const auto& particles : Object().GetAllBelow<ParticleSystem>())
        particles->SetOrder(particles->Order() + kOverOthers);
}

}  // namespace Orvale
