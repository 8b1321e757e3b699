#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

DESCRIBED_ENUM(ObstacleState, int, Normal = 0, Down = 1)

// A barrier that enemies have to break down. An enemy who touches it while it stands between him and the
// player stops and attacks it.
class ObstacleBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsStanding() const { return State == ObstacleState::Normal; }
    // See `zombiestucklist`.
    void AddToStuckList(ZombieBase& zombie);
    void RemoveFromStuckList(ZombieBase& zombie);
    void AttackByZombie(double damage);  // costs one hit, however large the damage is
    void InitLayer();                    // sets the tag by which enemies recognise an obstacle

    virtual void GetAttackEffect() {}  // shakes the obstacle after a hit that leaves it standing
    virtual void Down();               // breaks the obstacle, and lets the enemies go on

    ObstacleState State = ObstacleState::Normal;
    // The enemies that attack the obstacle. They add and remove themselves.
    std::vector<engine::Ref<ZombieBase>> zombiestucklist;

protected:
    void OnCreate() override { InitLayer(); }
    void Shake(std::function<void(float)> pose);  // calls `pose` with values that swing between 0 and 1
    void ShakeAngles(engine::Vec3 from, engine::Vec3 to);  // swings to and fro between two angles
    // Lets the physics move the object from now on, and pushes it in the direction in which `from` faces.
    // Without a mass the object keeps the one that it has.
    static void KnockLoose(engine::SceneObject& thing, std::optional<float> mass,
                           const engine::SceneObject& from, float force);

    int HitCountToDown = 1;  // hits until the obstacle breaks; at present always 1
    float TimeShake = 0.3f;  // seconds
    // The current shake. It must be completed before somebody reads the place or the angles at rest.
    engine::Tween shakeeffect;
};

}  // namespace Orvale
