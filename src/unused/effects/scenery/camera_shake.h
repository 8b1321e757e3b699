#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Sways like a camera in a hand.
class CameraShake : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { cameraPosition = Position(), cameraRotation = Turn(); }
    void OnFrame() override;

    float frequency = 1, amplitudePosition = 0, amplitudeRotation = 0;  // the last in radians
    engine::Vec3 cameraPosition;
    engine::Rotation cameraRotation;
};

}  // namespace Orvale
