#pragma once

#include <functional>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Moves the jumper through its leap: a throw at `angle`, ahead in the directions of the leap's frame.
class JumperJump : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(float angle, engine::Vec3 position, engine::Vec3 des);
    void Play(std::function<void()> jumpEnd, float timeJump, engine::Ref<engine::SceneObject> spline);
    engine::Vec3 CalculateJumpTo(float p) const;  // 0 to 1
    float RemainTimeJump() const { return timeJump - counter; }
    engine::Vec3 GetCurrentVelocity() const;
    float FlightTime() const;  // as Init has laid it out

    float speed = 2;  // times that of a real throw

private:
    void OnFrame() override;
    engine::Vec3 Launch() const;

    std::function<void()> jumpEnd;
    engine::Ref<engine::SceneObject> spline;
    float angle = 45, distance = 0, timeJump = 0, counter = 0;
};

// Turns its object towards a point within a time.
class RotateToTarget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(engine::Vec3 des, float timeRotate);

private:
    void OnFrame() override;

    engine::Rotation cacheTurn, desTurn;
    float timeRotate = 0, counter = 0;
};

}  // namespace Orvale
