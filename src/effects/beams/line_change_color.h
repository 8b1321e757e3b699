#pragma once

#include "engine/render/line.h"

namespace Orvale {

// Gives a line other colours in countries where gore is not allowed.
class Line_ChangeColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnEnable() override;

    engine::Ref<engine::Line> lineRenderer;
    engine::Gradient gradientChange, gradient;  // the colours without gore, and the usual ones
    engine::Colour colorChange, color;          // the material's colours, in the same order
};

}  // namespace Orvale
