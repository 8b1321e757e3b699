#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;
class ZombiePartDetectOnHit;

// A bullet of the gun that aims by itself. It flies in an arc after its part, and hits only when it arrives.
class MyTrail : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(TrailState, int, None = 0, Start = 1, Move = 2, Stop = 3, Finish = 4)

    // Without a part it flies straight to the destination.
    void Init(GunController& gun, ZombiePartDetectOnHit* target, engine::Vec3 destination, bool freezeBySkin,
              bool isPowerBullet);

private:
    void OnFrame() override;
    void Fly();
    void Arrive();
    bool IsInVain() const;
    void FinishMove();

    float speed = 50;                        // metres a second
    engine::Curve curve;                     // the arc, from 0 to 1
    engine::Ref<engine::SceneObject> child;  // what is seen, lifted along the arc

    engine::Ref<GunController> gunController;
    engine::Ref<ZombiePartDetectOnHit> part;
    TrailState currentState = TrailState::None;
    float duration = 0, height = 0, timeMove = 0;
    bool freezeBySkin = false, powerFirstBullet = false;
};

}  // namespace Orvale
