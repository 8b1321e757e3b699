#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The sparks that hang in the air where a normal bolt has flown.
class BlasterNormalTrail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetDestination(engine::Vec3 point);

private:
    engine::Ref<engine::ParticleSystem> Particle;
    float spacing = 0.4f;  // metres between two
    float reach = 16;      // further on nobody would see them
    float size = 0.04f;
    engine::Colour colour;
};

// The lamps on the gun, and the pieces of the ring around the crosshair: one for each charge.
class BlasterSignalLight : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetSignal(int count);

private:
    std::vector<engine::Ref<engine::SceneObject>> Lights;
};

// The glow at the muzzle while the strong bolt is ready.
class BlasterXDamageConvergence : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActiveObj(bool active) { Target->SetActive(active); }

private:
    engine::Ref<engine::SceneObject> Target;
};

}  // namespace Orvale
