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
Vec2 PlaceOf(Align align);  // as fractions of the area's size: TopRight is {1, 1}

// The point or area of the parent to which a box is attached, as fractions of the parent's size:
// {0, 0} is the lower left corner and {1, 1} the upper right one. With an area, the box
// stretches together with the parent.
struct Anchor {
    Vec2 low{0.5f, 0.5f}, high{0.5f, 0.5f};  // two corners of the area; for a point, both are the same

    Anchor() = default;
    Anchor(Align point) : low(PlaceOf(point)), high(low) {}
    Anchor(Vec2 low, Vec2 high) : low(low), high(high) {}
    static Anchor Fill() { return {{0, 0}, {1, 1}}; }
};
// In data an anchor is a place ("TopLeft"), "Fill", an edge over its whole length ("FillTop"), a point [x, y]
// or an area [left, bottom, right, top].
void ReadValue(Anchor& field, const Value& value);
Value WriteValue(const Anchor& field);

// A width and a height. Each can be "content" in data, or Box::kContent in code: then the box is
// as large as its content needs.
struct BoxSize : Vec2 {
    BoxSize() : Vec2{kInfinity, kInfinity} {}  // as wide and as high as the content needs
    BoxSize(Vec2 size) : Vec2(size) {}
};
void ReadValue(BoxSize& field, const Value& value);
Value WriteValue(const BoxSize& field);

// The area that an object takes on its canvas. If a template gives an object no box, the object gets one: a
// widget then stands in the middle of its parent, as large as its content, and any other object covers its
// parent. Lengths are units of the canvas (1920 x 1080 fill the screen), y grows upward.
//
//     "Box": { "anchor": "TopRight", "offset": [-24, -24], "size": [320, "content"] }
//
// The object's position is the box's pivot, and the object turns and scales around it. If code moves the
// object, the box keeps its new distance from the anchor. A layout group places its boxes itself.
class Box final : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;  // calls through an empty Ref<Box> do nothing
    static constexpr float kContent = kInfinity;     // as a width or height: as much as the content needs

    Vec2 Size() const { return actualSize; }  // from the last layout; Canvas::LayoutNow brings it up to date
    float Width() const { return actualSize.x; }
    float Height() const { return actualSize.y; }
    Rect Area() const;          // relative to the object's own position, which is the pivot
    Rect AreaOnScreen() const;  // in pixels; if the box is turned, the smallest upright area around it

    // If the anchor is a point, this is the size of the box. If the anchor is an area, this is added to the
    // area's size, so that {0, 0} fills it exactly. The margin is taken off the result.
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, size.y}); }
    void SetHeight(float height) { SetSize({size.x, height}); }
    // The way from the anchor to the pivot. If the anchor is an area, the way begins where the pivot would be
    // if the box filled this area. In a layout group, it begins at the parent's upper left corner.
    Vec2 Offset() const;
    void SetOffset(Vec2 offset);  // moves nothing while a layout group places the box
    void SetAnchor(const Anchor& anchor);
    // The pivot as fractions of the box's size. Unless it was set, the pivot is where the middle of the
    // anchor is in the parent: a box at "TopRight" has its pivot in its upper right corner.
    Vec2 Pivot() const;
    void SetPivot(Vec2 pivot);
    void SetMargin(const Vec4& margin);  // the space that stays free around the box: left, bottom, right, top
    void SetInLayout(bool takesPart);    // whether the layout group around the box places it

    Tween SlideTo(Vec2 offset, float seconds);  // changes the offset gradually

    // ---- For canvases and layout groups.
    // The size that the box asks for, with its margins.
    float WantedWidth() const;
    float WantedHeight(float width) const;  // the height at this width
    float Grow() const { return grow; }     // the box's share of the free room in a layout group
    // Whether the box is as wide (`axis` 0) or as high (`axis` 1) as its content.
    bool HasContentSize(int axis) const { return (axis ? size.y : size.x) == kContent; }
    bool IsInLayout() const { return inLayout; }
    // Places the box for a layout group; the anchor is ignored. `part` includes the margins, and is relative
    // to the parent's position.
    void Take(const Rect& part);
    void ContentChanged();  // asks for a new layout, because the content may need another size

private:
    friend class Canvas;

    void OnEnable() override;
    void OnDisable() override;
    Vec2 ContentSize(float maxWidth) const;  // takes the size from `measured` if possible
    Vec2 MeasureContent(float maxWidth) const;
    Box* Parent() const;  // the box of the parent object; nullptr if there is none
    // The parent's area. If the box is `safe`, the strips with notches are left out.
    Rect AreaToStandIn(const Box& parent) const;
    void Resolve();        // works out place and size from the anchor
    void FollowObject();   // takes over a move of the object since the last layout into the offset
    void Put(Rect outer);  // `outer` includes the margins
    void LayOutBelow();    // lays out all boxes below this one

    Anchor anchor;
    Vec2 offset;
    BoxSize size;
    Vec2 pivot{kInfinity, kInfinity};  // infinite as long as it was not set: see Pivot
    Vec4 margin;                       // left, bottom, right, top
    float grow = 0;                    // in a layout group: this box's share of the room that is left
    bool inLayout = true;              // whether the layout group around the box places it
    bool safe = false;  // whether the box avoids notches; only for a box whose parent fills the screen
    // Where the last layout put the object. DESCRIBE lists this field so that copies of the object get it.
    Vec2 placed;

    Vec2 actualSize;
    bool isInGroup = false;      // whether a layout group placed the box in the last layout
    std::uint64_t placedIn = 0;  // the id of the parent's box in the last layout; 0 for none

    // The measured sizes of the content are kept, because groups within groups ask for them again and again.
    struct Measurement {
        std::uint64_t change = 0;  // the value of Canvas::LatestChange for which the size holds
        float maxWidth = 0;
        Vec2 size;
    };
    mutable std::array<Measurement, 2> measured;  // the latest one comes first
};

}  // namespace engine
