#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// Makes the barrel of a gun glow and smoke when the gun has fired for long. The heat is only for show: it
// never keeps the gun from firing.
class MinigunOverHeat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Each shot calls this. If the barrel did not cool, 200 shots would heat it fully.
    void OverHeatAwake() { heatStatusCount += 0.005f; }
    float Heat() const { return heatStatusCount; }

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Ref<engine::SceneObject> overheatMesh, firePoint;  // what glows, and where the smoke rises
    std::string smokeOverheatHigh = "Effects/Gun/SpecialVFX/Overheat_Smoke_High",
                smokeOverheatLow = "Effects/Gun/SpecialVFX/Overheat_Smoke_Low";

    engine::Ref<engine::ParticleSystem> smoke;
    float heatStatusCount = 0;  // from 0 to 1
};

}  // namespace Orvale
