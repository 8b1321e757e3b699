#pragma once

#include <array>
#include <cstdint>

#include "engine/core/tween.h"
#include "engine/math/rect.h"
#include "engine/scene/component.h"

namespace engine {

class Canvas;

// One of nine places in an area.
DESCRIBED_ENUM(Align, int, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight)
Vec2 PlaceOf(Align align);  // in parts of the area: TopRight is {1, 1}

// What a box holds on to, in parts of its parent: a point, or an area with which it stretches.
struct Anchor {
    Vec2 low{0.5f, 0.5f}, high{0.5f, 0.5f};

    Anchor() = default;
    Anchor(Align point) : low(PlaceOf(point)), high(low) {}
    Anchor(Vec2 low, Vec2 high) : low(low), high(high) {}
    static Anchor Fill() { return {{0, 0}, {1, 1}}; }
};
// In data a place ("TopLeft"), "Fill", an edge over its whole length ("FillTop"), [x, y] or [x, y, x, y].
void ReadValue(Anchor& field, const Value& value);
Value WriteValue(const Anchor& field);

// A length for each axis. Either can be "content": as much as what is shown needs.
struct BoxSize : Vec2 {
    BoxSize() : Vec2{kInfinity, kInfinity} {}
    BoxSize(Vec2 size) : Vec2(size) {}
};
void ReadValue(BoxSize& field, const Value& value);
Value WriteValue(const BoxSize& field);

// The area that an object takes on its canvas. A widget that data gives none stands in the middle of its
// parent, as large as its content; any other object without one covers its parent. Lengths are units of the
// canvas (1920 x 1080 fill the screen), y grows upward.
//
//     "Box": { "anchor": "TopRight", "offset": [-24, -24], "size": [320, "content"] }
//
// The object's own place, turn and scale apply around the pivot. Moving the object moves the box from its
// anchor. In a layout group the group says where the box is.
class Box final : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;
    static constexpr float kContent = kInfinity;

    Vec2 Size() const { return actualSize; }  // as last laid out
    float Width() const { return actualSize.x; }
    float Height() const { return actualSize.y; }
    Rect Area() const;          // seen from the object's own position, which is the pivot
    Rect AreaOnScreen() const;  // around it, when it is turned

    // The size of a box with a point for an anchor; else what it is larger than its anchor's area.
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, size.y}); }
    void SetHeight(float height) { SetSize({size.x, height}); }
    // From the anchor to the pivot; in a layout group, from the parent's upper left corner.
    Vec2 Offset() const;
    void SetOffset(Vec2 offset);
    void SetAnchor(const Anchor& anchor);
    Vec2 Pivot() const;  // in parts of the box; the middle of its anchor unless it was set
    void SetPivot(Vec2 pivot);
    void SetMargin(const Vec4& margin);  // kept free: left, bottom, right, top
    void SetInLayout(bool takesPart);    // of the group around it

    Tween SlideTo(Vec2 offset, float seconds);

    // ---- For canvases and layout groups.
    float WantedWidth() const;  // with its margins
    float WantedHeight(float width) const;
    float Grow() const { return grow; }
    bool HasContentSize(int axis) const { return (axis ? size.y : size.x) == kContent; }
    bool IsInLayout() const { return inLayout; }
    // Takes this part of the parent, whatever its anchor says. Seen from the parent's own position.
    void Take(const Rect& part);
    void ContentChanged();

private:
    friend class Canvas;

    void OnEnable() override;
    void OnDisable() override;
    Vec2 ContentSize(float maxWidth) const;
    Vec2 MeasureContent(float maxWidth) const;
    Box* Parent() const;
    Rect AreaToStandIn(const Box& parent) const;
    void Resolve();
    void FollowObject();
    void Put(Rect outer);
    void LayOutBelow();

    Anchor anchor;
    Vec2 offset;
    BoxSize size;
    Vec2 pivot{kInfinity, kInfinity};
    Vec4 margin;
    float grow = 0;        // in a layout group: its share of the room that is left
    bool inLayout = true;  // of the group around it
    bool safe = false;     // of a parent that fills the screen it uses only what no notch covers
    Vec2 placed;           // where the object was put; a described field, so that copies know it, too

    Vec2 actualSize;
    bool isInGroup = false;
    std::uint64_t placedIn = 0;  // the id of the parent's box; 0 for none

    // How much room the content needs, as long as nothing changes. Groups within groups ask again and again.
    struct Measurement {
        std::uint64_t change = 0;
        float maxWidth = 0;
        Vec2 size;
    };
    mutable std::array<Measurement, 2> measured;  // the latest first
};

}  // namespace engine
