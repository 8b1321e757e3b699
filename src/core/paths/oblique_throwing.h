#pragma once

#include "engine/animation/spline.h"

namespace Orvale {

// Throws its object from one point to another. The object flies along an arc as if it had weight, and spins
// on the way. Gravity acts at right angles to the straight line between the two points, and not straight
// down. So the arc is tilted if one point is higher than the other.
class ObliqueThrowing : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(engine::Vec3 from, engine::Vec3 des);
    void CalculateJumpTo(engine::Vec3 from, engine::Vec3 des);  // prepares the throw without starting it
    // Where the object is at a time of the throw, from 0 at its beginning to 1 at its end.
    engine::Vec3 CalculateJumpTo(float time) const;
    void MyUpdate(float dt);  // moves the object on by `dt` seconds

    float RemainTimeJump() const { return timeJump - counter; }
    engine::Vec3 GetCurrentVelocity() const;
    engine::Vec3 GetVelocityByTime(float time) const;  // here the time is in seconds
    // Makes the spline a child of this object again. Call this before the object returns to its pool.
    void Despawn();

    // A spline with five nodes, on a child of this object. Each throw shapes the spline anew, and detaches it
    // until Despawn. The spline gives the direction in which the object flies.
    engine::Ref<engine::Spline> spline;
    float angle = 45;                     // degrees between the throw and the line to its destination
    engine::Vec3 rotationSpeed{5, 5, 5};  // degrees in each frame, whatever the frame rate; 0 for no spin
    float timeJump = 0;                   // how many seconds the throw takes
    float counter = 0;                    // how many seconds the object has flown
    float pace = 1;                       // 0.5 is half the speed, 0 stops the object in the air

private:
    struct Launch {
        float forward, up;  // the speed at the beginning, in metres a second
        float time;         // how many seconds the throw takes
    };
    void OnFrame() override;
    Launch ComputeLaunch() const;
    engine::Vec3 Point(const Launch& launch, float seconds) const;

    engine::Vec3 cachePosition, des;  // the start and the destination
    // The rotation that the object had at the start, together with all spinning since then.
    engine::Rotation startQuaternion;
};

}  // namespace Orvale
