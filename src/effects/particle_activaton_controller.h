#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// Switches particle systems on for an effect, and off again when their last particle is gone. So idle systems
// need no time.
class ParticleActivatonController final : public ManualSingletonMono<ParticleActivatonController> {
    DESCRIBED(ManualSingletonMono)
public:
    // Switches the system on. The caller then has to emit the particles.
    void Active(const engine::Ref<engine::ParticleSystem>& sys);
    bool IsAlive(const engine::ParticleSystem& sys) const;

    int count = 0;  // how many systems were on at the last check, which takes place once a second

private:
    void OnLateFrame() override;

    std::vector<engine::Ref<engine::ParticleSystem>> particleSystem;  // the systems that are on
    float countTime = 0;                                              // seconds since the last check
};

}  // namespace Orvale
