#pragma once

#include "engine/ui/box.h"

// Anchors and pivots by the numbers that tables and older screens know them by.
namespace Orvale::RectTransformExtensions {

DESCRIBED_ENUM(AnchorPresets, int, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
               BottomLeft, BottonCenter, BottomRight, BottomStretch, VertStretchLeft, VertStretchRight,
               VertStretchCenter, HorStretchTop, HorStretchMiddle, HorStretchBottom, StretchAll)
DESCRIBED_ENUM(PivotPresets, int, TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight,
               BottomLeft, BottomCenter, BottomRight)

void SetAnchor(engine::Box& box, AnchorPresets preset, int offsetX = 0,
               int offsetY = 0);  // BottomStretch only moves it
void SetPivot(engine::Box& box, PivotPresets preset);
void SetRect(engine::Box& box, float x, float y, float width, float height);
engine::Vec2 WayInto(const engine::Rect& box,
                     const engine::Rect& room);  // how far it has to move to lie within

}  // namespace Orvale::RectTransformExtensions
