#pragma once

#include <optional>

#include "zombies/body/ragdoll_helper.h"
#include "zombies/zombie_base.h"

namespace Orvale {

// What all classic enemies share, those that walk and those that follow a route: the steps that prepare a
// life, fences and windows, and the deaths that leave no body.
class ZombieClassic : public ZombieBase {
    DESCRIBED(ZombieBase)
public:
    void UpdateInit() override;
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    virtual void AttackObstacle(ObstacleBase& obs);
    void HandleDead();

protected:
    // ---- The kind's part of a start, in this order
    virtual void ResetLife() {}
    virtual void PrepareStates() { CacheStateManager(); }
    virtual void ShowModel();
    virtual void Enter(AppearanceType) {}
    bool StepTowardsAction();  // true once it acts

    void OnTriggerEnter(engine::Collider& other) override;
    void UpdateAnimation();  // its tables, unless it lies or gets up
    bool IsAtObstacle() const;
    void LeaveObstacle();
    bool LeavesBody() const { return !deadByToxic && !deadbyexplosion; }
    virtual std::string PoisonCloud() const { return "Effects/Ef_PoisonExplosion_01"; }

private:
    std::optional<RagdollHelper> firstPose;  // a ragdoll moves bones that no clip would set back
};

}  // namespace Orvale
