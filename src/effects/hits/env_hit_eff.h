#pragma once

#include <initializer_list>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// What a hit looks like. A battle has one effect of each kind, in ParticleEffects. To show a hit, move the
// effect to the point of the hit and call Emit. Particles of earlier hits stay where they are, so one effect
// is enough for any number of hits.
class EnvHitEff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Emit() {}  // fires a fixed number of particles at once
    virtual void Play() {}  // starts the particle systems, which then emit as their own data says
    virtual void Play(float /*scaleMain*/, float /*scaleSub*/) {}  // only Eff_Common has this
    virtual void SetSizeEff(float /*size*/) {}                     // only Eff_BeShot_01 has this

protected:
    using Particles = engine::Ref<engine::ParticleSystem>;
    static constexpr int kPlayed = -1;  // as the count of a Burst: calls Play of the system
    struct Burst {
        const Particles& system;  // a burst without a system is left out
        int count;                // how many particles the system fires, or kPlayed
    };
    // Switches the systems on, fires the particles, and leaves it to ParticleActivatonController to switch
    // the systems off again.
    static void Fire(std::initializer_list<Burst> bursts);
    // Only fires the particles. The systems must be on already.
    static void FireDirectly(std::initializer_list<Burst> bursts);
};

}  // namespace Orvale
