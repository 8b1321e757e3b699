#include "guns/parts/smoke_trail.h"

#include "engine/core/tween.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SmokeTrail, speed)

Routine<> SmokeTrail::Live() {
    // The smoke flies to this many times the distance to the hit. So it still moves fast where the bullet
    // hits, and only slows down beyond.
    constexpr float kBeyond = 5;
    constexpr float kLasts = 5;  // seconds until the smoke has gone
    const Vec3 way = (destination - Position()) * kBeyond;
    Tween::Move(Object(), Position() + way, way.Length() / speed).Ease(Ease::OutSine);
    co_await Seconds(kLasts);
}

}  // namespace Orvale
