#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Spins its object about the axis `RotateSpeed`. The speed is the square of that vector's length: a length of
// 26 gives 676 degrees a real second. Without IsIgnoreTimeScale the same number is in degrees a frame, and
// is multiplied by the time scale.
class MyAutoRotate : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Vec3 RotateSpeed;
    bool IsIgnoreTimeScale = false;
};

}  // namespace Orvale
