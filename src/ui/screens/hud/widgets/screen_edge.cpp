#include "ui/screens/hud/widgets/screen_edge.h"

#include <algorithm>

#include "engine/render/painter.h"

namespace Orvale {

DESCRIBE(ScreenEdge, depth, rim)

void ScreenEdge::Paint(engine::Painter& painter, const engine::Rect& area) const {
    // The rim is nearly white, and less transparent than the glow. For colour-blind players a red glow alone
    // would be as dark as the street behind it.
    constexpr float kRimWhiteness = 0.75f;
    constexpr float kRimOpacity = 1.5f;  // times the glow's opacity
    const engine::Colour light = Lerp(colour, engine::Colour::White(), kRimWhiteness)
                                     .WithAlpha(std::min(kRimOpacity * colour.a, 1.0f));
    // Each side is painted as the top edge, after a turn by a multiple of 90 degrees. When `kept` is
    // destroyed, the turn is undone.
    for (int side = 0; side < 4; ++side) {
        const bool isUpright = side % 2 != 0;
        const engine::Vec2 half = (isUpright ? engine::Vec2{area.height, area.width} : area.Size()) / 2;
        const auto kept = painter.Keep();
        painter.Place(engine::Matrix::Place(engine::Vec3(area.Centre()),
                                            engine::Rotation::Euler(0, 0, 90.0f * static_cast<float>(side)),
                                            engine::Vec3::One()));
        painter.Box({-half.x, half.y - depth, 2 * half.x, depth}, {colour, colour.WithAlpha(0)});
        painter.Box({-half.x, half.y - rim, 2 * half.x, rim}, {light, light.WithAlpha(0)});
    }
}

}  // namespace Orvale
