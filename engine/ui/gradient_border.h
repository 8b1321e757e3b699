#pragma once

#include "engine/ui/widget.h"

namespace engine {

// A frame along the inner edge of its box. Across the box its colour changes into a second colour,
// in the direction of the angle.
class GradientBorder final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    float Angle() const { return angle; }
    // At 0 degrees the second colour is on the right, at 90 at the top.
    void SetAngle(float degrees) { angle = degrees; }
    void SetThickness(float width) { thickness = width; }
    void SetGradient(bool isOn) { gradient = isOn; }  // if off, the whole frame has the first colour

    engine::Colour ColourAt(Vec2 point, const Rect& area) const;  // `area` is that of the box
    void Paint(Painter& painter, const Rect& area) const override;

private:
    engine::Colour second = engine::Colour::White();
    float thickness = 8, corner = 27, angle = 0;  // `corner` is the radius of the round corners
    bool gradient = true;
};

}  // namespace engine
