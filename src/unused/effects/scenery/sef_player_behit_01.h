#pragma once

#include "engine/render/particle_system.h"

namespace Orvale {

// The mark of a blow, from one of four sides.
class SEF_PlayerBehit_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play();             // from the side of `ParType`
    void Play(int typePar);  // 0 to 3; any other number keeps the last side

private:
    void OnFrame() override;

    engine::Ref<engine::ParticleSystem> MainPar;
    engine::Ref<engine::SceneObject> MainParO;  // its object
    engine::Vec3 pos1, pos2, pos3, pos4;
    float rot1 = 0, rot2 = -90, rot3 = 180, rot4 = 90, ParSize = 1.2f;
    int ParType = 0;
    bool testPar = false;  // plays it once
};

}  // namespace Orvale
