#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;
class ZombiePartDetectOnHit;

// A bullet (not only its trail) of the gun that aims by itself (GunType::AutoAim). The bullet flies
// in an arc and follows the part of the enemy at which it was fired. The hit counts when the bullet arrives.
class MyTrail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Stop: the bullet has arrived. Finish: the bullet is back in the pool.
    DESCRIBED_NESTED_ENUM(TrailState, int, None = 0, Start = 1, Move = 2, Stop = 3, Finish = 4)

    // Without `target` the bullet flies to `destination` and hits nobody. With `freezeBySkin` the hit freezes
    // the enemy. With `isPowerBullet` the card PowerFirstBullet makes the hit stronger.
    void Init(GunController& gun, ZombiePartDetectOnHit* target, engine::Vec3 destination, bool freezeBySkin,
              bool isPowerBullet);

private:
    void OnFrame() override;
    void Fly();
    void Arrive();
    bool IsInVain() const;  // whether the bullet has no use any more, for example because its enemy has gone
    void FinishMove();

    float speed = 50;                        // metres a second
    engine::Curve curve;                     // the arc's height during the flight, from 0 to 1
    engine::Ref<engine::SceneObject> child;  // the visible bullet, lifted above the straight line by the arc

    engine::Ref<GunController> gunController;
    engine::Ref<ZombiePartDetectOnHit> part;
    TrailState currentState = TrailState::None;
    float duration = 0;  // seconds of the flight
    float height = 0;    // metres from the straight line to the highest point of the arc
    float timeMove = 0;  // seconds since the start of the flight, and then since its end
    bool freezeBySkin = false, powerFirstBullet = false;  // `powerFirstBullet` is Init's `isPowerBullet`
};

}  // namespace Orvale
