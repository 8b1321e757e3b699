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
    void SetDestination(engine::Vec3 point);  // shows the sparks on the way from here to `point`

private:
    engine::Ref<engine::ParticleSystem> Particle;
    float spacing = 0.4f;  // metres between two sparks
    float reach = 16;      // metres from the muzzle; nobody would see sparks further away
    float size = 0.04f;    // metres
    engine::Colour colour;
};

// Shows the charges of the blaster. For each charge one lamp on the gun and one piece of the ring around the
// crosshair are lit.
class BlasterSignalLight : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetSignal(int count);  // the number of charges

private:
    std::vector<engine::Ref<engine::SceneObject>> Lights;
};

// The glow at the muzzle while the next bolt is a charged one.
class BlasterXDamageConvergence : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActiveObj(bool active) { Target->SetActive(active); }

private:
    engine::Ref<engine::SceneObject> Target;
};

}  // namespace Orvale
