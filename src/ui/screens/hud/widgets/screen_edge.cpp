#include "ui/screens/hud/widgets/screen_edge.h"

#include <algorithm>

#include "engine/render/painter.h"

namespace Orvale {

DESCRIBE(ScreenEdge, depth, rim)

// Its rim is light: to some eyes red is as dark as the street.
void ScreenEdge::Paint(engine::Painter& painter, const engine::Rect& area) const {
    const engine::Colour light =
        Lerp(colour, engine::Colour::White(), 0.75f).WithAlpha(std::min(1.5f * colour.a, 1.0f));
    for (int side = 0; side < 4; ++side) {
        const engine::Vec2 half = (side % 2 ? engine::Vec2{area.height, area.width} : area.Size()) / 2;
        const auto kept = painter.Keep();
        painter.Place(engine::Matrix::Place(engine::Vec3(area.Centre()),
                                            engine::Rotation::Euler(0, 0, 90.0f * static_cast<float>(side)),
                                            engine::Vec3::One()));
        painter.Box({-half.x, half.y - depth, 2 * half.x, depth}, {colour, colour.WithAlpha(0)});
        painter.Box({-half.x, half.y - rim, 2 * half.x, rim}, {light, light.WithAlpha(0)});
    }
}

}  // namespace Orvale
