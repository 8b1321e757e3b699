#pragma once

#include <vector>

#include "engine/render/particle_system.h"

namespace Orvale {

// Rings of light that build up in the sound-breaker gun, in the colour of its skin, while its core begins to
// glow.
class EF_GunSoundRing_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void AddRing();
    void SetGlow(const engine::Colour& colour);

    engine::Ref<engine::ParticleSystem> MainPar;
    std::vector<engine::Ref<engine::SceneObject>> Poss;  // the points of a ring
    engine::Ref<engine::SceneObject> Enagy;              // the core
    float speed = 0.1f;                                  // seconds for a step
    int ParCount = 20;                                   // rings
    float ParDistance = 0.01f;                           // from one to the next
    float ParSize = 1;                                   // metres
    int delay = 5;                                       // steps before the first one
    bool testPlay = false;                               // starts it, for developers

    float timeDelta = 0;
    bool playing = false;
    int tempCount = 0;
};

}  // namespace Orvale
