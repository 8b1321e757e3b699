/*
 * Each switching on puts the widget at the first colour and starts a new tween, which switching
 * off kills.
 */
#include "unused/ui/parts/motion/tween_color_helper.h"

namespace Orvale {

DESCRIBE(TweenColorHelper, from, to, ease, time, hasLoop, loop, loopType)

void TweenColorHelper::OnEnable() {
    using Loop = engine::Tween::Loop;
    // In the order of LoopType, whose value is the index.
    constexpr Loop kLoops[] = {Loop::Restart, Loop::BackAndForth, Loop::GoOn};
    const auto graphic = Get<engine::ColouredWidget>();
    if (!graphic) return;
    graphic->SetColour(from);
    tween = graphic->ColourTo(to, time).Ease(ease);
    if (hasLoop) tween.Loops(loop, kLoops[static_cast<int>(loopType)]);
}

}  // namespace Orvale
