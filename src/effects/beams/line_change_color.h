#pragma once

#include "engine/render/line.h"

namespace Orvale {

// Gives a line other colours where gore is hidden.
class Line_ChangeColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnEnable() override;

    engine::Ref<engine::Line> lineRenderer;
    engine::Gradient gradientChange, gradient;
    engine::Colour colorChange, color;
};

}  // namespace Orvale
