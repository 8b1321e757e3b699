#include "effects/particle_activaton_controller.h"

#include "engine/render/particle_system.h"
#include "game/time_scale_manager.h"

namespace Orvale {

DESCRIBE(ParticleActivatonController, count)

void ParticleActivatonController::Active(const engine::Ref<engine::ParticleSystem>& sys) {
    sys->Object().SetActive(true);
    particleSystem.push_back(sys);
}

// The number of particles can't tell whether a system is alive: a system that was started in this frame has
// no particles yet.
bool ParticleActivatonController::IsAlive(const engine::ParticleSystem& sys) const { return sys.IsAlive(); }

void ParticleActivatonController::OnLateFrame() {
    constexpr float kSecondsBetweenSweeps = 1;
    countTime += TimeScaleManager::ScaleDeltaTime();
    if (countTime < kSecondsBetweenSweeps) return;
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
