#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Sways its object while the player walks: along each axis, and in a roll.
class CameraWalkMotion : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(float speed);
    void Stop() { shaking = false; }  // it comes to rest by itself

private:
    void OnFrame() override;
    float Swing(float amplitude, float wait, float halfSwing) const;

    engine::Vec3 offset, delay;
    engine::Vec3 duration = engine::Vec3::One();  // of half a swing at speed 1
    float offsetRotZ = 0, delayRotZ = 0, durationRotZ = 1;

    float moveSpeed = 1, time = 0, strength = 0;
    bool shaking = false;
};

}  // namespace Orvale
