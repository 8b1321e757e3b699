#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Turns its object, and colours its image for as long as it does.
class RotateIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Rotate(int direction);

    int rotateDir = 0;  // times 50 degrees a second, anticlockwise

private:
    void OnFrame() override { Rotate(rotateDir); }

    engine::Colour activeColor;
};

}  // namespace Orvale
