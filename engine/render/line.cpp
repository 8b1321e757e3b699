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
        const float part = static_cast<float>(ends.size()) / static_cast<float>(points.size() - 1);
        ends.push_back({point, width.At(part) * scale, colours.At(part) * tint});
    }
    // A shining band uses Glow, not Light, and so keeps its colour before a bright sky.
    const auto blend = AddsLight() ? EffectList::Blend::Glow : EffectList::Blend::Paint;
    EffectsOf(shot).Ribbon(shot.view, ends, hardness, blend);
    if (core <= 0) return;
    constexpr float kHardnessOfCore = 0.7f;
    for (EffectList::End& end : ends)
        end = {end.place, end.width * core, Colour::White().WithAlpha(end.colour.a)};
    EffectsOf(shot).Ribbon(shot.view, ends, kHardnessOfCore, blend);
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

// Adds points between the given ones, and moves the new points aside. The seed belongs to the line and the
// present moment, so a line has a new form after each jump, and two lines never look the same.
std::vector<Vec3> Line::Jagged(const std::vector<Vec3>& straight) const {
    constexpr int kJumps = 20;  // a second
    constexpr int kFewestSteps = 2, kMostSteps = 24;
    const float reach = jagged * Object().Scale().y;
    // The factors only keep the seeds of lines and moments apart.
    auto seed = static_cast<std::uint32_t>(Id()) * 7919 + ToInt<std::uint32_t>(Time::Now() * kJumps) * 331;
    const auto noise = [&] {
        ++seed;
        return NoiseOf(seed) * 2 - 1;
    };
    std::vector<Vec3> result;
    for (std::size_t i = 0; i < straight.size(); ++i) {
        if (i > 0) {
            const Vec3 from = straight[i - 1], to = straight[i];
            // A step is about twice as long as the points can be moved.
            const int steps = std::clamp(ToInt(Distance(from, to) / reach / 2), kFewestSteps, kMostSteps);
            for (int step = 1; step < steps; ++step) {
                const Vec3 between = Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps));
                result.push_back(between + Vec3{noise(), noise(), noise()} * reach);
            }
        }
        result.push_back(straight[i]);
    }
    return result;
}

}  // namespace engine
