#include "battle/props/object_fall_down.h"

#include <cmath>

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(ObjectFallDown, Delay, Duration, Distance, DelayDisable, DurationTotal)

void ObjectFallDown::OnEnable() {
    age = 0;
    Object().SetLocalPosition({});
}

void ObjectFallDown::OnFrame() {
    age += engine::Time::Delta();
    const float sunk = engine::InverseLerp(DelayDisable, DurationTotal, age);
    // While the piece sinks, `sunk` goes from 0 to 1. It sinks by 1 metre, slowly at first.
    const float depth = sunk > 0 ? Distance + 1 - std::cos(sunk * engine::kPi / 2)
                                 : Distance * engine::InverseLerp(Delay, Delay + Duration, age);
    Object().SetLocalPosition({0, -depth, 0});
}

}  // namespace Orvale
