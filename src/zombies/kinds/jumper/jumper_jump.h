#pragma once

#include <functional>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Moves a jumping enemy along the arc of a thrown body. Init lays out the leap, and Play begins it.
class JumperJump : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `position` is the take-off, and `des` the landing place. `angle` is in degrees above the ground.
    void Init(float angle, engine::Vec3 position, engine::Vec3 des);
    // `spline` is an object that stands at the take-off and looks at the landing place. It must not move
    // during the leap. The leap takes `timeJump` seconds, and calls `jumpEnd` when it is over.
    void Play(std::function<void()> jumpEnd, float timeJump, engine::Ref<engine::SceneObject> spline);
    engine::Vec3 CalculateJumpTo(float p) const;  // the place at `p`, from 0 at the take-off to 1 at the end
    float RemainTimeJump() const { return timeJump - counter; }  // seconds
    engine::Vec3 GetCurrentVelocity() const;                     // nothing calls this
    float FlightTime() const;  // in seconds, for the leap that Init has laid out

    float speed = 2;  // how much faster than a real throw the leap is; with 2 it takes half as long

private:
    void OnFrame() override;
    engine::Vec3 Launch() const;

    std::function<void()> jumpEnd;
    engine::Ref<engine::SceneObject> spline;
    float angle = 45;    // degrees
    float distance = 0;  // metres
    float timeJump = 0;  // seconds that the leap takes
    float counter = 0;   // seconds that have passed since the take-off
};

// Turns its object until it faces the point `des`. This takes `timeRotate` seconds.
class RotateToTarget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(engine::Vec3 des, float timeRotate);

private:
    void OnFrame() override;

    engine::Rotation cacheTurn, desTurn;  // the object's rotation at the beginning and at the end
    float timeRotate = 0, counter = 0;    // seconds: of the whole turn, and since it began
};

}  // namespace Orvale
