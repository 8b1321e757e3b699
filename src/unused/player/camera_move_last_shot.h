#pragma once

#include <array>

#include "engine/scene/component.h"

namespace Orvale {

// Lets a camera drift to and fro inside a box while it follows the last bullet, and tremble when that hits.
class CameraMoveLastShot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MoveState { FollowCamera, FollowZombie };

    void SetupRange(engine::Vec3 least, engine::Vec3 most) { min = least, max = most; }
    void SetupSpeed(engine::Vec3 top, engine::Vec3 acceleration) { speed = top, accelerate = acceleration; }
    void StartMoving();
    void FollowZombie();
    void UpdateMovingFollowZombie();

private:
    struct Drift {
        float direct = 1, curSpeed = 0;
        bool isSpeedUp = true;
    };
    void OnFrame() override;

    engine::Vec3 min, max, speed, accelerate;
    float shakeRadius = 20, shakeTime = 0.25f, deltaTimeShake = 0.01f;

    MoveState followstate = MoveState::FollowCamera;
    std::array<Drift, 3> drifts;
    engine::Vec3 cameraPos;
    float endShakeTime = 0, timeWaitShake = 0;
};

}  // namespace Orvale
