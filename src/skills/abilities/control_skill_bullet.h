#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class FastCollider;
class PlayerController;
class SpAb;

// The bullet of the fire ability (`SpAb` stands for special ability), on an object that lives for one shot.
// The bullet starts at the player's eye and follows a mark, which nobody sees. The mark slides from the
// ground under the crosshair to the nearest enemy in the player's view. The bullet bursts at the first enemy
// or ground on its way, or in the air when `flightTime` is over.
class ControlSkillBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Starts the bullet's flight. `spAb` is the ability that the bullet sets off where it bursts.
    void FireSpAb(SpAb& spAb, PlayerController& playerController);

private:
    using Vec3 = engine::Vec3;

    void OnFrame() override;
    void OnDestroy() override;
    void FindTarget();  // sets `fastTarget`
    // Whether the bullet has met something since the last call, which ends the flight. If this was a living
    // enemy or the ground, the function also lets the bullet burst.
    bool LookForHit();

    engine::Ref<engine::SceneObject> bulletSkill;  // the effect that players see as the bullet
    engine::Ref<PlayerController> playerController;
    SpAb* spAb = nullptr;                  // the ability that bursts with the bullet
    engine::Ref<FastCollider> fastTarget;  // the nearest enemy in the player's view, or empty
    Vec3 markFrom, markTo;                 // where the mark starts and ends
    Vec3 goal;                             // the present place of the mark, updated in each tenth frame
    Vec3 lastPos;                          // where the bullet was at the last LookForHit
    float age = 0, flightTime = 0;         // seconds since the start, and of the whole flight
    float speed = 0;                       // metres a second
    int frame = 0;                         // frames since the start
};

}  // namespace Orvale
