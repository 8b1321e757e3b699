#include "engine/render/line.h"

#include "engine/render/shot.h"

namespace engine {

DESCRIBE(Line, points, width, colours, inWorld)

void AddLine(Shot& shot, const std::vector<Vec3>& points, const Curve& width, const Gradient& colours,
             const Colour& tint, bool addsLight) {
    const auto end = [&](std::size_t i) {
        const float way =
            points.size() > 1 ? static_cast<float>(i) / static_cast<float>(points.size() - 1) : 0;
        return EffectList::End{points[i], width.At(way), colours.At(way) * tint};
    };
    const auto blend = addsLight ? EffectList::Blend::Light : EffectList::Blend::Paint;
    for (std::size_t i = 1; i < points.size(); ++i) shot.effects.Beam(shot.view, end(i - 1), end(i), blend);
}

void Line::SetPoint(std::size_t index, Vec3 point) {
    if (index >= points.size()) points.resize(index + 1);
    points[index] = point;
}

void Line::Draw(Shot& shot) {
    if (inWorld) return AddLine(shot, points, width, colours, Tint(), AddsLight());
    std::vector<Vec3> moved;
    for (const Vec3& point : points) moved.push_back(Object().ToWorld(point));
    AddLine(shot, moved, width, colours, Tint(), AddsLight());
}

}  // namespace engine
