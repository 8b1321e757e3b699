#pragma once

#include "engine/ui/widget.h"

namespace engine {

// A frame just inside its box, whose colour turns into a second one in a direction that can be turned.
class GradientBorder final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    float Angle() const { return angle; }
    // Anticlockwise; at 0 the second colour is on the right.
    void SetAngle(float degrees) { angle = degrees; }
    void SetThickness(float width) { thickness = width; }
    void SetGradient(bool isOn) { gradient = isOn; }  // off: all in its first colour

    engine::Colour ColourAt(Vec2 point, const Rect& area) const;
    void Paint(Painter& painter, const Rect& area) const override;

private:
    engine::Colour second = engine::Colour::White();
    float thickness = 8, corner = 27, angle = 0;
    bool gradient = true;
};

}  // namespace engine
