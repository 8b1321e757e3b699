/*
 * Sweeps a line from a start to an end position and repeats after a pause. ShinyLine supplies the
 * repeating phase, and the 3D form turns it into a local position each frame.
 */
#include "unused/ui/parts/motion/shiny_line_effect.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(ShinyLine, _delayStart, _moveTime, _interval)
DESCRIBE(ShinyLineEffect, _line, _startAnchorPos, _endAnchorPos)
DESCRIBE(ShinyLineEffect3D, _line, _startlocalPosition, _endlocalPosition)

float ShinyLine::Phase(float timeOffset) const {
    // The period covers move and pause: 1 and 2 seconds repeat every 3.
    return engine::Repeat(engine::Time::Now() + _delayStart - timeOffset, _moveTime + _interval);
}

void ShinyLineEffect3D::OnEnable() {
    _line->SetLocalPosition(_endlocalPosition);
    isStart = true;
}

void ShinyLineEffect3D::OnFrame() {
    if (std::exchange(isStart, false)) {
        // The first frame after enabling only takes the current phase as offset, so later frames
        // count from there.
        timeOffset = Phase();
        return;
    }
    const float swept = Swept(Phase(timeOffset));
    _line->SetLocalPosition(swept < 1 ? engine::Vec3(Lerp(_startlocalPosition, _endlocalPosition, swept).XY())
                                      : _endlocalPosition);
}

}  // namespace Orvale
