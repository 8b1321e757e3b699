#include "battle/kill_cam/effect_slow_motion.h"

#include <algorithm>

#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(EffectSlowMotion)

void EffectSlowMotion::Play() {
    particleSystems = Object().GetAllBelow<engine::ParticleSystem>(true);
    for (const auto& particles : particleSystems) {
        const engine::ParticleEffect& effect = *particles->Played();
        particles->Object().SetActive(true);
        particles->Stop(engine::ParticleSystem::Which::This);
        particles->Emit(std::max(effect.burst > 0 ? effect.burst : engine::RoundToInt(effect.rate), 1));
    }
}

void EffectSlowMotion::UpdateSpeed(float speed) {
    for (const auto& particles : particleSystems) particles->SetSpeed(speed);
}

}  // namespace Orvale
