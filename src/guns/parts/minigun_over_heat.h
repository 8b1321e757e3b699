#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The barrel of a gun that has fired for long: it glows and smokes.
class MinigunOverHeat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OverHeatAwake() { heatStatusCount += 0.005f; }  // at each shot
    float Heat() const { return heatStatusCount; }

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> overheatMesh, firePoint;
    std::string smokeOverheatHigh = "Effects/Gun/SpecialVFX/Overheat_Smoke_High",
                smokeOverheatLow = "Effects/Gun/SpecialVFX/Overheat_Smoke_Low";

    engine::Ref<engine::ParticleSystem> smoke;
    float heatStatusCount = 0;  // from 0 to 1
};

}  // namespace Orvale
