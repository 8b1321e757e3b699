#include "engine/animation/animated.h"

#include <algorithm>
#include <vector>

#include "engine/animation/clip.h"
#include "engine/core/contain.h"
#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace engine {

DESCRIBE(Animated, speed, realTime)

namespace {

// All active components in this run of the game, in the order in which they became active. A component that
// was switched off leaves a null pointer until the end of AdvanceAll.
PerRun<std::vector<Animated*>> activeAnimated;

const FrameJob advanceAll(FramePart::Animation, &Animated::AdvanceAll);

}  // namespace

void Animated::OnEnable() { activeAnimated->push_back(this); }
void Animated::OnDisable() { std::ranges::replace(*activeAnimated, this, nullptr); }

void Animated::CallEvents(const Clip& clip, double from, double to, bool loops) {
    // Each event is called at most once, even if a short loop plays several times in a frame.
    for (std::size_t i = 0; i < clip.Events().size(); ++i) {
        const double at = clip.Events()[i].at;
        const double loopsBefore = loops ? std::max(0.0, std::ceil(from - at)) : 0;
        const double moment = at + loopsBefore;  // the progress at which the event comes next after `from`
        if (moment < from || moment >= to) continue;
        if (!IsActive()) return;
        const ClipEvent event = clip.Events()[i];  // a copy, because the call may add events to the clip
        // After an error in the called function, the next events are still called.
        Contain(this, [&] { Object().Call(event.call, {event.with}); });
    }
}

void Animated::AdvanceAll() {
    // By index, because a clip's event can activate further objects, which adds to the list.
    for (std::size_t i = 0; i < activeAnimated->size(); ++i) {
        Animated* const animated = (*activeAnimated)[i];
        if (!animated) continue;
        Contain(animated, [&] {
            const float seconds = animated->realTime ? Time::UnscaledDelta() : Time::Delta();
            animated->Advance(animated->speed * seconds);
        });
    }
    std::erase(*activeAnimated, nullptr);
}

}  // namespace engine
