#pragma once

#include <vector>

#include "engine/render/particle_system.h"

namespace Orvale {

// While the player reloads the sound-breaker gun, rings of light appear in it one after the other, and its
// core begins to glow. The rings have the colour of the gun's skin.
class EF_GunSoundRing_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();  // the gun's reload clip calls this

private:
    void OnSceneStart() override;
    void OnFrame() override;
    void AddRing();
    void SetGlow(const engine::Colour& colour);

    engine::Ref<engine::ParticleSystem> MainPar;
    std::vector<engine::Ref<engine::SceneObject>> Poss;  // each ring has a particle at each of these places
    engine::Ref<engine::SceneObject> Enagy;              // the core that glows ("energy")
    float speed = 0.1f;                                  // seconds from one step to the next
    int ParCount = 20;                                   // the number of rings; one appears in each step
    float ParDistance = 0.01f;                           // metres between two rings
    float ParSize = 1;                                   // metres
    int delay = 5;                                       // steps before the first ring
    bool testPlay = false;                               // developers set this to start the effect

    float timeDelta = 0;  // seconds since the last step
    bool playing = false;
    int tempCount = 0;  // how many rings there are; a negative number is the rest of the delay, in steps
};

}  // namespace Orvale
