#pragma once

#include <initializer_list>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// What a hit looks like. A scene holds one of each kind; whoever needs it moves it to the point and calls
// Emit. A burst adds to the particles that live, so one serves any number of hits.
class EnvHitEff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Emit() {}
    virtual void Play() {}
    virtual void Play(float /*scaleMain*/, float /*scaleSub*/) {}
    virtual void SetSizeEff(float /*size*/) {}

protected:
    using Particles = engine::Ref<engine::ParticleSystem>;
    static constexpr int kPlayed = -1;  // as a count: as many as the effect itself says
    struct Burst {
        const Particles& system;
        int count;
    };
    // Switches the systems on until their particles are gone, and fires them. Absent ones are left out.
    static void Fire(std::initializer_list<Burst> bursts);
    static void FireDirectly(std::initializer_list<Burst> bursts);  // those that are always on
};

}  // namespace Orvale
