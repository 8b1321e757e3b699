#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Sways the object that it is on while the player walks: to the sides, up and down, back and forth, and in a
// roll.
class CameraWalkMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(float speed);
    void Stop() { shaking = false; }  // the swaying fades out

private:
    void OnFrame() override;
    float Swing(float amplitude, float wait, float halfSwing) const;

    // For each axis: how far the object sways, how many seconds later than the walk this begins, and how many
    // seconds half a swing takes at speed 1. The same follows for the roll, in degrees.
    engine::Vec3 offset, delay;
    engine::Vec3 duration = engine::Vec3::One();
    float offsetRotZ = 0, delayRotZ = 0, durationRotZ = 1;

    float moveSpeed = 1;
    float time = 0;      // seconds since the object began to sway
    float strength = 0;  // from 0 at rest to 1 for full swings
    bool shaking = false;
};

}  // namespace Orvale
