#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

DESCRIBED_ENUM(ObstacleState, int, Normal = 0, Down = 1)

// A barrier that enemies have to break down. One who touches it while it hides him from the player stops and
// attacks it.
class ObstacleBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsStanding() const { return State == ObstacleState::Normal; }
    void AddToStuckList(ZombieBase& zombie);
    void RemoveFromStuckList(ZombieBase& zombie);
    void AttackByZombie(double damage);  // each attack counts as one
    void InitLayer();

    virtual void GetAttackEffect() {}
    virtual void Down();

    ObstacleState State = ObstacleState::Normal;
    std::vector<engine::Ref<ZombieBase>> zombiestucklist;  // each takes itself out

protected:
    void OnCreate() override { InitLayer(); }
    void Shake(std::function<void(float)> pose);  // to and fro between 0 and 1
    void ShakeAngles(engine::Vec3 from, engine::Vec3 to);
    // Makes a falling body of it, and pushes it the way that `from` faces.
    static void KnockLoose(engine::SceneObject& thing, std::optional<float> mass,
                           const engine::SceneObject& from, float force);

    int HitCountToDown = 1;
    float TimeShake = 0.3f;
    engine::Tween shakeeffect;
};

}  // namespace Orvale
