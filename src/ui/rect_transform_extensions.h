#pragma once

#include "engine/ui/box.h"

// Anchors and pivots by the numbers that tables and older screens know them by.
namespace Orvale::RectTransformExtensions {

DESCRIBED_ENUM(AnchorPresets, int, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
               BottomLeft, BottonCenter, BottomRight, BottomStretch, VertStretchLeft, VertStretchRight,
               VertStretchCenter, HorStretchTop, HorStretchMiddle, HorStretchBottom, StretchAll)
DESCRIBED_ENUM(PivotPresets, int, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
               BottomLeft, BottomCenter, BottomRight)

// The preset BottomStretch leaves the anchor as it is, and only moves the box.
void SetAnchor(engine::Box& box, AnchorPresets preset, int offsetX = 0, int offsetY = 0);
void SetPivot(engine::Box& box, PivotPresets preset);
void SetRect(engine::Box& box, float x, float y, float width, float height);
// How far `box` has to move to lie within `room`.
engine::Vec2 WayInto(const engine::Rect& box, const engine::Rect& room);

}  // namespace Orvale::RectTransformExtensions
