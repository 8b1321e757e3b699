#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Spins by the square of its speed's length: degrees in a real second, or else in a frame.
class MyAutoRotate : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Vec3 RotateSpeed;
    bool IsIgnoreTimeScale = false;
};

}  // namespace Orvale
