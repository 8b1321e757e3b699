#include "ui/rect_transform_extensions.h"

#include <algorithm>

namespace Orvale::RectTransformExtensions {

namespace {
// The first nine presets are points of the parent, and have the same numbers as engine::Align. All later
// presets stretch the box along an edge or a middle line of the parent, or over the whole parent.
bool IsAPoint(int preset) { return preset >= 0 && preset <= engine::Index(engine::Align::BottomRight); }
}  // namespace

void SetAnchor(engine::Box& box, AnchorPresets preset, int offsetX, int offsetY) {
    // From VertStretchLeft to StretchAll: the lower left and the upper right corner, as parts of the parent.
    static const engine::Anchor kStretched[] = {
        {{0, 0}, {0, 1}},       {{1, 0}, {1, 1}}, {{0.5f, 0}, {0.5f, 1}}, {{0, 1}, {1, 1}},
        {{0, 0.5f}, {1, 0.5f}}, {{0, 0}, {1, 0}}, {{0, 0}, {1, 1}}};
    box.SetPivot(box.Pivot());  // a pivot that has never been set would move along with the anchor
    if (IsAPoint(engine::Index(preset))) box.SetAnchor(engine::Align{engine::Index(preset)});
    if (preset >= AnchorPresets::VertStretchLeft && preset <= AnchorPresets::StretchAll)
        box.SetAnchor(kStretched[engine::Index(preset) - engine::Index(AnchorPresets::VertStretchLeft)]);
    if (preset == AnchorPresets::StretchAll) box.SetSize({});  // as large as the parent
    box.SetOffset({static_cast<float>(offsetX), static_cast<float>(offsetY)});
}

void SetPivot(engine::Box& box, PivotPresets preset) {
    if (IsAPoint(engine::Index(preset))) box.SetPivot(engine::PlaceOf(engine::Align{engine::Index(preset)}));
}

void SetRect(engine::Box& box, float x, float y, float width, float height) {
    box.SetOffset({x, y});
    box.SetSize({width, height});
}

engine::Vec2 WayInto(const engine::Rect& box, const engine::Rect& room) {
    return {std::max(room.x - box.x, 0.0f) + std::min(room.Right() - box.Right(), 0.0f),
            std::max(room.y - box.y, 0.0f) + std::min(room.Top() - box.Top(), 0.0f)};
}

}  // namespace Orvale::RectTransformExtensions
