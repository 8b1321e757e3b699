#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// Switches particle systems off again once their last particle is gone, so that idle ones cost nothing.
class ParticleActivatonController final : public ManualSingletonMono<ParticleActivatonController> {
    DESCRIBED(ManualSingletonMono)
public:
    void Active(const engine::Ref<engine::ParticleSystem>& sys);  // the caller emits
    bool IsAlive(const engine::ParticleSystem& sys) const;

    int count = 0;  // of the systems when the last sweep began

private:
    void OnLateFrame() override;

    std::vector<engine::Ref<engine::ParticleSystem>> particleSystem;
    float countTime = 0;
};

}  // namespace Orvale
