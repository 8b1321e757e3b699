#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "engine/animation/gradient.h"
#include "engine/render/visual.h"

namespace engine {

// A line through points: a laser, a rope, the way of a shot.
class Line final : public Visual {
    DESCRIBED(Visual)
public:
    const std::vector<Vec3>& Points() const { return points; }
    void SetPoints(std::vector<Vec3> next) { points = std::move(next); }
    void SetPoint(std::size_t index, Vec3 point);  // adds points up to that one
    void SetWidth(const Curve& next) { width = next; }
    const Gradient& Colours() const { return colours; }
    void SetColours(const Gradient& next) { colours = next; }

    void Draw(Shot& shot) override;

private:
    std::vector<Vec3> points;
    Curve width = Curve::Constant(0.05f);  // in metres, from the first point (0) to the last (1)
    Gradient colours;
    bool inWorld = true;  // points are places in the world, else they go with the object
};

// Draws a soft line through points; widths and colours run over its length.
void AddLine(Shot& shot, const std::vector<Vec3>& points, const Curve& width, const Gradient& colours,
             const Colour& tint, bool addsLight);

}  // namespace engine
