#pragma once

#include "engine/animation/spline.h"

namespace Orvale {

// Throws its object from one point to another as if it had weight, spinning on the way. The arc stands on the
// straight line between the points, so a throw upward leans.
class ObliqueThrowing : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(engine::Vec3 from, engine::Vec3 des);
    void CalculateJumpTo(engine::Vec3 from, engine::Vec3 des);  // sets the throw up without starting it
    engine::Vec3 CalculateJumpTo(float time) const;             // where it is, from 0 to 1
    void MyUpdate(float dt);

    float RemainTimeJump() const { return timeJump - counter; }
    engine::Vec3 GetCurrentVelocity() const;
    engine::Vec3 GetVelocityByTime(float time) const;
    void Despawn();  // takes the spline back, before the object goes to its pool

    engine::Ref<engine::Spline> spline;   // with five nodes, on an object below; it gives the turn on the way
    float angle = 45;                     // of the throw, in degrees above the line
    engine::Vec3 rotationSpeed{5, 5, 5};  // degrees a frame
    float timeJump = 0;                   // seconds that the throw takes
    float counter = 0;                    // seconds flown
    float pace = 1;                       // 0 holds it in the air

private:
    struct Launch {
        float forward, up, time;
    };
    void OnFrame() override;
    Launch ComputeLaunch() const;
    engine::Vec3 Point(const Launch& launch, float seconds) const;

    engine::Vec3 cachePosition, des;
    engine::Rotation startQuaternion;
};

}  // namespace Orvale
