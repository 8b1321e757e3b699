#include "engine/animation/animated.h"

#include <algorithm>
#include <vector>

#include "engine/core/contain.h"
#include "engine/core/frame_loop.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace engine {

DESCRIBE(Animated, speed, realTime)

namespace {

PerRun<std::vector<Animated*>> ensemble;  // as they became active; a gap where one has left

const FrameJob advanceAll(Stage::Animation, &Animated::AdvanceAll);

}  // namespace

void Animated::OnEnable() { ensemble->push_back(this); }
void Animated::OnDisable() { std::ranges::replace(*ensemble, this, nullptr); }

void Animated::AdvanceAll() {
    for (std::size_t i = 0; i < ensemble->size(); ++i)  // one may bring more
        if (Animated* animated = (*ensemble)[i])
            Contain(animated, [&] {
                animated->Advance(animated->speed *
                                  (animated->realTime ? Time::UnscaledDelta() : Time::Delta()));
            });
    std::erase(*ensemble, nullptr);
}

}  // namespace engine
