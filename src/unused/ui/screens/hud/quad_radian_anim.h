#pragma once

#include <vector>

#include "engine/render/visual.h"

namespace Orvale {

// A square in the world that empties as a clock's hand goes round, from its top left corner.
class QuadRadianAnim : public engine::Visual {
    DESCRIBED(engine::Visual)
public:
    void setCircleAngle(float value01);         // 1 is whole; what lies outside 0 to 1 is ignored
    std::vector<engine::Vec2> Outline() const;  // of the fan around its middle
    void Draw(engine::CameraShot& shot) override;

    float currentValue01 = 0;

private:
    float length = 1, height = 1;  // halves
    int step = 360;                // degrees that are gone
};

}  // namespace Orvale
