#pragma once

#include "engine/ui/widget.h"

namespace Orvale {

// A progress ring of separate segments, which light up clockwise. In the HUD, the ring shows how far the gun
// has been reloaded.
class SegmentRing : public engine::ColouredWidget {
    DESCRIBED(engine::ColouredWidget)
public:
    int count = 12;     // the number of segments
    float percent = 0;  // how much is lit, from 0 to 1 in spite of the name

    void Paint(engine::Painter& painter, const engine::Rect& area) const override;

private:
    float width = 9;  // how thick the ring is, in pixels at 1080 lines
    engine::Colour unlit;
};

}  // namespace Orvale
