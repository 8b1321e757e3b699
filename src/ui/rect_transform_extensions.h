#pragma once

#include "engine/ui/box.h"

// Tables and older screens number the usual anchors and pivots. These functions apply them to a box.
namespace Orvale::RectTransformExtensions {

DESCRIBED_ENUM(AnchorPresets, int, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
               BottomLeft, BottonCenter, BottomRight, BottomStretch, VertStretchLeft, VertStretchRight,
               VertStretchCenter, HorStretchTop, HorStretchMiddle, HorStretchBottom, StretchAll)
DESCRIBED_ENUM(PivotPresets, int, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
               BottomLeft, BottomCenter, BottomRight)

// Sets the anchor, and moves the box to this offset from the anchor, in pixels. Only with BottomStretch, the
// anchor stays as it is.
void SetAnchor(engine::Box& box, AnchorPresets preset, int offsetX = 0, int offsetY = 0);
void SetPivot(engine::Box& box, PivotPresets preset);
// `x` and `y` are the offset from the anchor.
void SetRect(engine::Box& box, float x, float y, float width, float height);
// How far `box` has to move so that it lies within `room`.
engine::Vec2 WayInto(const engine::Rect& box, const engine::Rect& room);

}  // namespace Orvale::RectTransformExtensions
