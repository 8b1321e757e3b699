/*
 * Works out the scale each frame from the clock alone, so no phase is stored that could drift
 * apart.
 */
#include "unused/ui/parts/motion/synced_ping_pong_scale_anim.h"

#include "engine/core/time.h"

namespace Orvale {

DESCRIBE(SyncedPingPongScaleAnim, duration, start, end)

void SyncedPingPongScaleAnim::OnFrame() {
    const float grown = engine::PingPong(engine::Time::Now(), duration) / duration;
    Object().SetLocalScale(engine::Vec3::One() * engine::Lerp(start, end, grown));
}

}  // namespace Orvale
