#pragma once

#include <vector>

#include "battle/kill_cam/last_shot_bullet.h"

namespace Orvale {

// Pellets that spread into a cone along z, and tumble. By real time.
class LastShotBulletShotGun final : public LastShotBullet {
    DESCRIBED(LastShotBullet)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Start = 1, Move = 2, Stand = 3)

    void Init(GunController&) override { SetMyState(MyState::Start); }

private:
    void OnFrame() override;
    void SetMyState(MyState next);
    engine::Vec3 FindRoom() const;  // the apex when there is none

    std::vector<engine::Ref<engine::SceneObject>> ListBullets, ListRotate;
    float coneAngle = 45, coneHeight = 0.5f, minRadius = 0.1f;
    int maxTryPerPoint = 50;
    float spinSpeed = 10, timeMove = 1;

    MyState myState = MyState::None;
    std::vector<engine::Vec3> ListDesLocalPos;
    float counter = 0;
};

}  // namespace Orvale
