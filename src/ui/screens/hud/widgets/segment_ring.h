#pragma once

#include "engine/ui/widget.h"

namespace Orvale {

// A ring of so many segments, which light up clockwise.
class SegmentRing : public engine::ColouredWidget {
    DESCRIBED(engine::ColouredWidget)
public:
    int count = 12;
    float percent = 0;  // 0 to 1

    void Paint(engine::Painter& painter, const engine::Rect& area) const override;

private:
    float width = 9;
    engine::Colour unlit;
};

}  // namespace Orvale
