#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Turns its object. While the object turns, its image has the colour `activeColor`, else it is white.
class RotateIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Rotate(int direction);  // turns the object a bit; to be called in each frame

    int rotateDir = 0;  // 1 turns anticlockwise, -1 clockwise; 0 stops

private:
    void OnFrame() override { Rotate(rotateDir); }

    engine::Colour activeColor;
};

}  // namespace Orvale
