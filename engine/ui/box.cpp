#include "engine/ui/box.h"

#include <array>

#include "engine/input/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"

// The place and size of a box depend on its parent's box, so a canvas is laid out from the top down.
// Only a box that is as large as its content first has to ask the boxes below it. The layout puts the
// object where the pivot is. If code has moved the object since the last layout, the box's offset from
// the anchor changes by that move.
namespace engine {

DESCRIBE(Box, anchor, offset, size, pivot, margin, grow, inLayout, safe, placed)

Vec2 PlaceOf(Align align) {
    // The enumeration lists three rows of three places, from the upper left.
    const int place = static_cast<int>(align), column = place % 3, row = place / 3;
    return {static_cast<float>(column) / 2, 1 - static_cast<float>(row) / 2};
}

// ---- As data

namespace {

struct NamedAnchor {
    std::string_view name;
    Vec2 low, high;
};
constexpr std::array kStretched{NamedAnchor{"Fill", {0, 0}, {1, 1}},
                                NamedAnchor{"FillTop", {0, 1}, {1, 1}},
                                NamedAnchor{"FillMiddle", {0, 0.5f}, {1, 0.5f}},
                                NamedAnchor{"FillBottom", {0, 0}, {1, 0}},
                                NamedAnchor{"FillLeft", {0, 0}, {0, 1}},
                                NamedAnchor{"FillCentre", {0.5f, 0}, {0.5f, 1}},
                                NamedAnchor{"FillRight", {1, 0}, {1, 1}}};

}  // namespace

void ReadValue(Anchor& field, const Value& value) {
    if (value.IsText()) {
        for (const NamedAnchor& named : kStretched)
            if (named.name == value.AsText()) return void(field = {named.low, named.high});
        field = ParseEnum<Align>(value.AsText());
    } else if (value.AsList().size() == 2) {
        ReadValue(field.low, value);
        field.high = field.low;
    } else {
        Vec4 parts;
        ReadValue(parts, value);
        field = {{parts.x, parts.y}, {parts.z, parts.w}};
    }
}
Value WriteValue(const Anchor& field) {
    return Value::List{field.low.x, field.low.y, field.high.x, field.high.y};
}

void ReadValue(BoxSize& field, const Value& value) {
    const auto read = [](float& length, const Value& part) {
        if (part == Value("content"))
            length = Box::kContent;
        else
            ReadValue(length, part);
    };
    // A single value is both the width and the height.
    const bool isList = value.IsList();
    if (isList && value.AsList().size() != 2) throw Error("a size has two parts");
    read(field.x, isList ? value.AsList()[0] : value);
    read(field.y, isList ? value.AsList()[1] : value);
}
Value WriteValue(const BoxSize& field) {
    const auto write = [](float length) {
        return length == Box::kContent ? Value("content") : Value(length);
    };
    return Value::List{write(field.x), write(field.y)};
}

// ---- Place and size

Rect Box::Area() const {
    const Vec2 cornerToPivot = Pivot() * actualSize;
    return {-cornerToPivot.x, -cornerToPivot.y, actualSize.x, actualSize.y};
}

// Positions in the world are pixels of the screen for objects on a canvas: see Canvas::Place.
Rect Box::AreaOnScreen() const {
    const Rect area = Area();
    Vec2 low{kInfinity, kInfinity}, high = -low;
    for (const Vec2 corner : {Vec2{area.x, area.y}, Vec2{area.Right(), area.y}, Vec2{area.x, area.Top()},
                              Vec2{area.Right(), area.Top()}}) {
        const Vec2 onScreen = Object().ToWorld(Vec3(corner)).XY();
        low = {std::min(low.x, onScreen.x), std::min(low.y, onScreen.y)};
        high = {std::max(high.x, onScreen.x), std::max(high.y, onScreen.y)};
    }
    return Rect::Between(low, high);
}

Vec2 Box::Pivot() const {
    const Vec2 middle = (anchor.low + anchor.high) / 2;
    return {pivot.x == kInfinity ? middle.x : pivot.x, pivot.y == kInfinity ? middle.y : pivot.y};
}

Vec2 Box::Offset() const {
    const Vec2 place = Object().LocalPosition().XY();
    const Box* group = isInGroup ? Parent() : nullptr;
    // If code has moved the object since the last layout, this move counts too.
    if (!group) return offset + place - placed;
    const Rect around = group->Area();
    return place - Vec2{around.x, around.Top()};
}

// ---- Changes

void Box::SetSize(Vec2 next) {
    if (next.x == size.x && next.y == size.y) return;
    size = next;
    Resolve();
    Canvas::LayoutSoon();
}
void Box::SetOffset(Vec2 next) {
    FollowObject();  // otherwise Resolve would add an earlier move of the object to the new offset
    offset = next;
    Resolve();
}
void Box::SetAnchor(const Anchor& next) {
    FollowObject();
    anchor = next;
    Resolve();
    Canvas::LayoutSoon();
}
void Box::SetPivot(Vec2 next) {
    FollowObject();
    pivot = next;
    Resolve();
    Canvas::LayoutSoon();
}
void Box::SetMargin(const Vec4& next) {
    margin = next;
    Resolve();
    Canvas::LayoutSoon();
}
void Box::SetInLayout(bool takesPart) {
    inLayout = takesPart;
    Canvas::LayoutSoon();
}

Tween Box::SlideTo(Vec2 next, float seconds) {
    const Ref<Box> box = this;
    return Tween::To(
        *this, [box] { return box->Offset(); }, [box](Vec2 o) { box->SetOffset(o); }, next, seconds);
}

void Box::OnEnable() {
    Resolve();
    Canvas::LayoutSoon();
}
void Box::OnDisable() { Canvas::LayoutSoon(); }

void Box::ContentChanged() {
    // If nothing has measured the content since the latest change, no size on the screen depends on it.
    const bool wasMeasured = measured[0].change == Canvas::LatestChange();
    if (wasMeasured) Canvas::LayoutSoon();
}

// ---- Laying out

Box* Box::Parent() const {
    const SceneObject* above = Object().Parent();
    return above ? above->Get<Box>().Get() : nullptr;
}

Vec2 Box::ContentSize(float maxWidth) const {
    const std::uint64_t change = Canvas::LatestChange();
    for (const Measurement& kept : measured)
        if (kept.change == change && kept.maxWidth == maxWidth) return kept.size;
    const Vec2 size = MeasureContent(maxWidth);
    measured[1] = measured[0];
    measured[0] = {change, maxWidth, size};
    return size;
}

Vec2 Box::MeasureContent(float maxWidth) const {
    if (const auto group = Object().Get<LayoutGroup>(); group && group->IsEnabled())
        return group->ContentSize(maxWidth);
    Vec2 needed;
    for (const Component* component : Object().Components()) {
        if (!component->IsEnabled() || !component->IsA(Widget::DescribedType())) continue;
        const Vec2 content = static_cast<const Widget*>(component)->ContentSize(maxWidth);
        needed = {std::max(needed.x, content.x), std::max(needed.y, content.y)};
    }
    return needed;
}

float Box::WantedWidth() const {
    return size.x == kContent ? ContentSize(kInfinity).x + margin.x + margin.z : size.x;
}
float Box::WantedHeight(float width) const {
    return size.y == kContent ? ContentSize(width - margin.x - margin.z).y + margin.y + margin.w : size.y;
}

void Box::FollowObject() {
    const Vec2 place = Object().LocalPosition().XY();
    offset += place - placed;
    placed = place;
}

Rect Box::AreaToStandIn(const Box& parent) const {
    const Rect area = parent.Area();
    if (!safe) return area;
    const Vec4 edges = Screen::UnsafeEdges();  // left, bottom, right, top, in pixels
    const float unitsPerPixel = area.width / Screen::Size().x;
    return Rect::Between(area.Corner() + Vec2{edges.x, edges.y} * unitsPerPixel,
                         Vec2{area.Right(), area.Top()} - Vec2{edges.z, edges.w} * unitsPerPixel);
}

void Box::Resolve() {
    // A layout group places its boxes itself. An inactive object is resolved when it is switched on.
    if (isInGroup || !Object().IsActive()) return;
    const Box* parent = Parent();
    if (!parent) {
        // The top box of a canvas covers the screen.
        if (const Ref<Canvas> canvas = Object().Get<Canvas>()) return canvas->Place();
    }
    // An object that was moved to another parent, but kept its place on the screen, has a new local position.
    // It stays there: at the end the box gets the offset from the new parent's anchor to this place.
    const Vec3 place = Object().LocalPosition();
    const bool keepsPlaceInNewParent =
        placedIn && parent && placedIn != parent->Id() && !(place.XY() == placed);
    if (keepsPlaceInNewParent) placed = place.XY();
    FollowObject();
    const Rect around = parent ? AreaToStandIn(*parent) : Rect{};
    const Vec2 span = (anchor.high - anchor.low) * around.Size();  // 0 where the anchor is a point
    Vec2 outer = span + size;
    // The size of the content only counts if the anchor is a point. Otherwise the box fills the anchor.
    if (size.x == kContent) outer.x = anchor.low.x == anchor.high.x ? WantedWidth() : span.x;
    if (size.y == kContent) outer.y = anchor.low.y == anchor.high.y ? WantedHeight(outer.x) : span.y;
    const Vec2 pivotPlace = around.Corner() + anchor.low * around.Size() + span * Pivot() + offset;
    const Vec2 low = pivotPlace - Pivot() * outer;
    Put({low.x, low.y, outer.x, outer.y});
    if (!keepsPlaceInNewParent) return;
    Object().SetLocalPosition(place);
    FollowObject();
}

void Box::Take(const Rect& part) {
    isInGroup = true;
    Put(part);
}

void Box::Put(Rect outer) {
    actualSize = {std::max(outer.width - margin.x - margin.z, 0.0f),
                  std::max(outer.height - margin.y - margin.w, 0.0f)};
    placed = outer.Corner() + Vec2{margin.x, margin.y} + Pivot() * actualSize;
    const Box* parent = Parent();
    placedIn = parent ? parent->Id() : 0;
    const Vec3 now = Object().LocalPosition();
    if (now.x != placed.x || now.y != placed.y) Object().SetLocalPosition(Vec3(placed, now.z));
}

void Box::LayOutBelow() {
    const Ref<LayoutGroup> found = Object().Get<LayoutGroup>();
    LayoutGroup* const group = found && found->IsEnabled() ? found.Get() : nullptr;
    std::vector<Box*> boxes, members;
    for (SceneObject* child : Object().Children()) {
        if (!child->IsActive()) continue;
        Box* box = child->Get<Box>().Get();
        if (!box) {
            // Widgets add a box to their object. So this object has no widget, and covers its parent.
            box = child->Add<Box>().Get();
            box->anchor = Anchor::Fill();
        }
        boxes.push_back(box);
        if (group && box->inLayout) {
            members.push_back(box);
        } else {
            box->isInGroup = false;
            box->Resolve();
        }
    }
    if (group) group->Arrange(members, Area());
    for (Box* box : boxes) box->LayOutBelow();
}

}  // namespace engine
