#include "engine/ui/canvas_group.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(CanvasGroup, alpha, blocksTouches)
DESCRIBE(Mask)
DESCRIBE(CutOut, hole, corner, around)

Tween CanvasGroup::FadeTo(float end, float seconds) {
    const Ref<CanvasGroup> group = this;
    return Tween::To(
        *this, [group] { return group->alpha; }, [group](float now) { group->SetAlpha(now); }, end, seconds);
}

void CanvasGroup::Surround(Painter& painter, const Rect&) const { painter.Fade(alpha); }

void Mask::Surround(Painter& painter, const Rect& area) const { painter.Clip(area); }

CutOut::CutOut() : ColouredWidget(Palette::Ink.WithAlpha(0.75f)) {}

Rect CutOut::HoleArea() const {
    if (!hole) return {};
    const Rect shown = hole->AreaOnScreen();
    return Rect::Between(Object().ToLocal(Vec3(shown.Corner())).XY(),
                         Object().ToLocal(Vec3(shown.Corner() + shown.Size())).XY())
        .Grown(around);
}

void CutOut::Paint(Painter& painter, const Rect& area) const {
    const Rect open = HoleArea();
    if (open.IsEmpty()) return painter.Box(area, colour);
    // Four plain boxes lie below, above, left and right of the hole.
    const auto dim = [&](Vec2 low, Vec2 high) {
        const auto kept = painter.Keep();
        painter.Clip(Rect::Between(low, high));
        painter.Box(area, colour);
    };
    dim(area.Corner(), {area.Right(), open.y});
    dim({area.x, open.Top()}, {area.Right(), area.Top()});
    dim({area.x, open.y}, {open.x, open.Top()});
    dim({open.Right(), open.y}, {area.Right(), open.Top()});
    // The hole's corners become round. For this, a border with round corners is painted
    // around the hole, but cut down to what reaches into the hole.
    const float radius = std::min({corner, open.width / 2, open.height / 2});
    const Rect frame = open.Grown(radius);
    const auto kept = painter.Keep();
    painter.Clip(open);
    painter.Border(frame, radius, colour, 2 * radius);
}

}  // namespace engine
