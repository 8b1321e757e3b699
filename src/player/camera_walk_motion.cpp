#include "player/camera_walk_motion.h"

#include "engine/core/time.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CameraWalkMotion, offset, delay, duration, offsetRotZ, delayRotZ, durationRotZ)

void CameraWalkMotion::Play(float speed) {
    if (strength == 0) time = 0;
    moveSpeed = speed;
    shaking = true;
}

// Returns how far the object is from its middle now. The object swings from `-amplitude` to `amplitude` and
// back. The first swing begins `wait` seconds after the start of the walk.
float CameraWalkMotion::Swing(float amplitude, float wait, float halfSwing) const {
    return -amplitude * strength * std::sin(std::max(time - wait, 0.0f) * moveSpeed / halfSwing * kPi);
}

void CameraWalkMotion::OnFrame() {
    if (!shaking && strength == 0) return;
    time += Time::Delta();
    // The swaying reaches its full strength, or fades out, during half a swing of the vertical axis.
    strength = MoveTowards(strength, shaking ? 1 : 0, Time::Delta() * moveSpeed / duration.y);
    Object().SetLocalPosition({Swing(offset.x, delay.x, duration.x), Swing(offset.y, delay.y, duration.y),
                               Swing(offset.z, delay.z, duration.z)});
    Object().SetLocalAngles({0, 0, Swing(offsetRotZ, delayRotZ, durationRotZ)});
}

}  // namespace Orvale
