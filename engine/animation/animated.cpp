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

PerRun<std::vector<Animated*>> joined;  // as they became active; a gap where one has left

const FrameJob advanceAll(FramePart::Animation, &Animated::AdvanceAll);

}  // namespace

void Animated::OnEnable() { joined->push_back(this); }
void Animated::OnDisable() { std::ranges::replace(*joined, this, nullptr); }

void Animated::CallEvents(const Clip& clip, double from, double to, bool loops) {
    for (std::size_t i = 0; i < clip.Events().size(); ++i) {
        const double at = clip.Events()[i].at;
        const double moment = at + (loops ? std::max(0.0, std::ceil(from - at)) : 0);
        if (moment < from || moment >= to) continue;
        if (!IsActive()) return;
        const ClipEvent event = clip.Events()[i];  // the call may add some
        Contain(this, [&] { Object().Call(event.call, {event.with}); });
    }
}

void Animated::AdvanceAll() {
    for (std::size_t i = 0; i < joined->size(); ++i)  // one may bring more
        if (Animated* animated = (*joined)[i])
            Contain(animated, [&] {
                animated->Advance(animated->speed *
                                  (animated->realTime ? Time::UnscaledDelta() : Time::Delta()));
            });
    std::erase(*joined, nullptr);
}

}  // namespace engine
