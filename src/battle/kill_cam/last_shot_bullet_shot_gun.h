#pragma once

#include <vector>

#include "battle/kill_cam/last_shot_bullet.h"

namespace Orvale {

// The pellets of a shotgun in a kill-cam: they tumble, and spread out into a cone along the local z axis, in
// real time.
class LastShotBulletShotGun final : public LastShotBullet {
    DESCRIBED(LastShotBullet)
public:
    // Start chooses a goal for each pellet, Move brings the pellets there, and in Stand they only tumble.
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Start = 1, Move = 2, Stand = 3)

    void Init(GunController&) override { SetMyState(MyState::Start); }

private:
    void OnFrame() override;
    void SetMyState(MyState next);
    // A random point in the cone, at least `minRadius` away from the other pellets' points. If
    // `maxTryPerPoint` tries find none, the pellet stays at the tip of the cone.
    engine::Vec3 FindRoom() const;

    std::vector<engine::Ref<engine::SceneObject>> ListBullets;  // the pellets, which spread
    std::vector<engine::Ref<engine::SceneObject>> ListRotate;   // the objects that tumble
    float coneAngle = 45;                                       // degrees from the axis to the side
    float coneHeight = 0.5f, minRadius = 0.1f;                  // metres
    int maxTryPerPoint = 50;
    float spinSpeed = 10;  // degrees a second
    float timeMove = 1;    // seconds until the pellets are at their points

    MyState myState = MyState::None;
    std::vector<engine::Vec3> ListDesLocalPos;  // the goal of each pellet
    float counter = 0;                          // seconds since the pellets began to spread
};

}  // namespace Orvale
