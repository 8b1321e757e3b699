#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Sways the object that it is on while the player walks: to the sides, up and down, back and forth, and in a
// roll.
class CameraWalkMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(float speed);           // metres a second
    void Stop() { shaking = false; }  // the swaying fades out

private:
    void OnFrame() override;
    float Swing(float amplitude, float wait, float halfSwing) const;

    // For each axis:
    // - `offset`: how many metres the object sways to each side; for the roll, degrees.
    // - `delay`: how many seconds after the start of the walk the swaying begins.
    // - `duration`: how many metres the player walks during half a swing. So this is a distance, not a time.
    engine::Vec3 offset, delay;
    engine::Vec3 duration = engine::Vec3::One();
    float offsetRotZ = 0, delayRotZ = 0, durationRotZ = 1;

    float moveSpeed = 1;  // the player's, in metres a second
    float time = 0;       // seconds since the object began to sway
    float strength = 0;   // from 0 at rest to 1 for full swings
    bool shaking = false;
};

}  // namespace Orvale
