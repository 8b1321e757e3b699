#include "battle/kill_cam/effect_slow_motion.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(EffectSlowMotion)

void EffectSlowMotion::Play() {
    particleSystems = Object().GetAllBelow<engine::ParticleSystem>(/*withInactive=*/true);
    for (const auto& particles : particleSystems) {
        const engine::ParticleEffect& effect = *particles->Played();
        particles->Object().SetActive(true);
        particles->Stop(engine::ParticleSystem::Which::This);
        // An effect without a burst shows as many particles as it usually emits in a second.
        const int count = effect.burst > 0 ? effect.burst : engine::RoundToInt(effect.rate);
        particles->Emit(std::max(count, 1));
    }
}

void EffectSlowMotion::UpdateSpeed(float speed) {
    for (const auto& particles : particleSystems) particles->SetSpeed(speed);
}

}  // namespace Orvale
