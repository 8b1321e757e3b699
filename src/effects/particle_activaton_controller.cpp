#include "effects/particle_activaton_controller.h"

#include "engine/render/particle_system.h"
#include "game/time_scale_manager.h"

namespace Orvale {

DESCRIBE(ParticleActivatonController, count)

void ParticleActivatonController::Active(const engine::Ref<engine::ParticleSystem>& sys) {
    sys->Object().SetActive(true);
    particleSystem.push_back(sys);
}

// Not by the number of particles: one that was played in this frame has none yet.
bool ParticleActivatonController::IsAlive(const engine::ParticleSystem& sys) const { return sys.IsAlive(); }

void ParticleActivatonController::OnLateFrame() {
    countTime += TimeScaleManager::ScaleDeltaTime();
    if (countTime < 1) return;
    countTime = 0;
    count = static_cast<int>(particleSystem.size());
    std::erase_if(particleSystem, [this](const engine::Ref<engine::ParticleSystem>& sys) {
        if (!sys || !sys->Object().IsActive()) return true;
        if (IsAlive(*sys)) return false;
        sys->Object().SetActive(false);
        return true;
    });
}

}  // namespace Orvale
