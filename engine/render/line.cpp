#include "engine/render/line.h"

#include "engine/core/time.h"
#include "engine/render/camera_shot.h"

namespace engine {

DESCRIBE(Band, width, colours, hardness, core)
DESCRIBE(Line, points, inWorld, to, jagged)

void Band::DrawThrough(CameraShot& shot, const std::vector<Vec3>& points) const {
    if (points.size() < 2) return;
    const Colour tint = Tint();
    const float scale = Object().Scale().y;
    std::vector<EffectList::End> ends;
    for (const Vec3& point : points) {
        const float way = static_cast<float>(ends.size()) / static_cast<float>(points.size() - 1);
        ends.push_back({point, width.At(way) * scale, colours.At(way) * tint});
    }
    const auto blend = AddsLight() ? EffectList::Blend::Glow : EffectList::Blend::Paint;
    EffectsOf(shot).Ribbon(shot.view, ends, hardness, blend);
    if (core <= 0) return;
    for (EffectList::End& end : ends)
        end = {end.place, end.width * core, Colour::White().WithAlpha(end.colour.a)};
    EffectsOf(shot).Ribbon(shot.view, ends, 0.7f, blend);
}

void Line::SetPoint(std::size_t index, Vec3 point) {
    if (index >= points.size()) points.resize(index + 1);
    points[index] = point;
}

void Line::Draw(CameraShot& shot) {
    std::vector<Vec3> placed = to ? std::vector{Position(), to->Position()} : points;
    if (!to && !inWorld)
        for (Vec3& point : placed) point = Object().ToWorld(point);
    DrawThrough(shot, jagged > 0 ? Jagged(placed) : placed);
}

std::vector<Vec3> Line::Jagged(const std::vector<Vec3>& straight) const {
    const float reach = jagged * Object().Scale().y;
    auto seed = static_cast<std::uint32_t>(Id()) * 7919 + ToInt<std::uint32_t>(Time::Now() * 20) * 331;
    const auto noise = [&] { return NoiseOf(++seed) * 2 - 1; };
    std::vector<Vec3> result;
    for (std::size_t i = 0; i < straight.size(); ++i) {
        const int steps =
            i > 0 ? std::clamp(ToInt(Distance(straight[i - 1], straight[i]) / reach / 2), 2, 24) : 0;
        for (int step = 1; step < steps; ++step)
            result.push_back(
                Lerp(straight[i - 1], straight[i], static_cast<float>(step) / static_cast<float>(steps)) +
                Vec3{noise(), noise(), noise()} * reach);
        result.push_back(straight[i]);
    }
    return result;
}

}  // namespace engine
