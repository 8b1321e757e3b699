#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class FastCollider;
class PlayerController;
class SpAb;

// The fire ability's bullet. It flies from the player's eye after a mark that slides from what he aims at to
// the nearest enemy in his view, and bursts at the first thing on its way, or where its time ends.
class ControlSkillBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FireSpAb(SpAb& spAb, PlayerController& playerController);

private:
    using Vec3 = engine::Vec3;

    void OnFrame() override;
    void OnDestroy() override;
    void FindTarget();
    bool LookForHit();  // on the stretch since the last look

    engine::Ref<engine::SceneObject> bulletSkill;
    engine::Ref<PlayerController> playerController;
    SpAb* spAb = nullptr;
    engine::Ref<FastCollider> fastTarget;
    Vec3 markFrom, markTo, goal, lastPos;
    float age = 0, flightTime = 0, speed = 0;
    int frame = 0;
};

}  // namespace Orvale
