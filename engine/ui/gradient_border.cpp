#include "engine/ui/gradient_border.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

#include "engine/render/painter.h"

namespace engine {

DESCRIBE(GradientBorder, second, thickness, corner, angle, gradient)

namespace {

constexpr int kStepsOfCorner = 6, kStepsOfSide = 12;  // how many lines make up a corner and a side

Vec2 DirectionOf(float degrees) {
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    return {std::cos(radians), std::sin(radians)};
}

// The outline of a box with round corners, anticlockwise from the upper end of the right side. The
// last point is the first one again.
std::vector<Vec2> OutlineOf(const Rect& box, float radius) {
    const Rect inner = box.Grown(-radius);
    // The centres of the corners' circles.
    const Vec2 centres[] = {
        {inner.Right(), inner.Top()}, {inner.x, inner.Top()}, inner.Corner(), {inner.Right(), inner.y}};
    std::vector<Vec2> points;
    for (int corner = 0; corner < 4; ++corner) {
        const auto turn = static_cast<float>(90 * corner);
        for (int step = 0; step < kStepsOfCorner; ++step)
            points.push_back(centres[corner] +
                             DirectionOf(turn + 90 * static_cast<float>(step) / kStepsOfCorner) * radius);
        const Vec2 startOfSide = centres[corner] + DirectionOf(turn + 90) * radius;
        const Vec2 side = centres[(corner + 1) % 4] - centres[corner];
        for (int step = 0; step < kStepsOfSide; ++step)
            points.push_back(startOfSide + side * (static_cast<float>(step) / kStepsOfSide));
    }
    points.push_back(points.front());
    return points;
}

}  // namespace

Colour GradientBorder::ColourAt(Vec2 point, const Rect& area) const {
    const Vec2 direction = DirectionOf(angle), fromCentre = point - area.Centre();
    // The share of the second colour: a half in the middle of the box, and more towards the angle.
    const float secondPart =
        Clamp01(0.5f + direction.x * fromCentre.x / area.width + direction.y * fromCentre.y / area.height);
    return colour * (1 - secondPart) + second * secondPart;
}

void GradientBorder::Paint(Painter& painter, const Rect& area) const {
    const Rect middle = area.Grown(-thickness / 2);  // the middle line of the frame
    if (middle.IsEmpty()) return;
    if (!gradient) return painter.Border(area, thickness, colour, corner);
    const float radius = std::clamp(corner - thickness / 2, 0.0f, std::min(middle.width, middle.height) / 2);
    const std::vector<Vec2> points = OutlineOf(middle, radius);
    for (std::size_t i = 1; i < points.size(); ++i)
        painter.Line(points[i - 1], points[i], thickness, ColourAt(points[i], area));
}

}  // namespace engine
