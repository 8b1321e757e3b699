/*
 * Draws the rest of a rectangle as a fan of triangles around the object's position. A value from 0
 * to 1 becomes whole degrees gone, the outline starts where the hand cuts an edge, and each pair
 * of neighbouring points makes a triangle.
 */
#include "unused/ui/screens/hud/quad_radian_anim.h"

#include <algorithm>
#include <cmath>

#include "engine/render/camera_shot.h"
#include "engine/render/effect_list.h"

namespace Orvale {

DESCRIBE(QuadRadianAnim, length, height, setCircleAngle)

void QuadRadianAnim::setCircleAngle(float value01) {
    // 0.75 gives 90 degrees gone, which is one whole edge.
    const int gone = engine::ToInt((1 - value01) * 360);
    if (gone < 0 || gone > 360) return;
    currentValue01 = value01;
    step = gone;
}

std::vector<engine::Vec2> QuadRadianAnim::Outline() const {
    const engine::Vec2 corners[] = {
        {-length, height}, {length, height}, {length, -height}, {-length, -height}, {-length, height}};
    // At 360 the division gives 4, so the cap keeps it on the last edge, whose end closes the
    // outline.
    const int edge = std::min(step / 90, 3);
    // The tangent turns the angle into a share of the edge: 30 degrees gives tan(-15) / 2 + 0.5,
    // about 0.37, and 45 gives the middle.
    const float along = std::tan(static_cast<float>(step - 90 * edge - 45) * engine::kPi / 180) / 2 + 0.5f;
    std::vector<engine::Vec2> outline{corners[edge] + (corners[edge + 1] - corners[edge]) * along};
    outline.insert(outline.end(), std::begin(corners) + edge + 1, std::end(corners));
    return outline;
}

void QuadRadianAnim::Draw(engine::CameraShot& shot) {
    const std::vector<engine::Vec2> outline = Outline();
    const auto inWorld = [this](engine::Vec2 point) { return Object().ToWorld(engine::Vec3(point)); };
    for (std::size_t i = 0; i + 1 < outline.size(); ++i)
        shot.effects.Triangle({Position(), inWorld(outline[i]), inWorld(outline[i + 1])}, Tint(), {1, 1, 1},
                              engine::EffectList::Blend::Paint);
}

}  // namespace Orvale
