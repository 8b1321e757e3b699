#pragma once

#include <optional>

#include "zombies/body/ragdoll_helper.h"
#include "zombies/zombie_base.h"

namespace Orvale {

// The base of all classic enemies, the older way to build an enemy (docs/enemy_kinds.md). They walk or follow
// a route. This class prepares them for a life in several steps, lets them attack fences and break windows,
// and removes those whose death leaves no body.
class ZombieClassic : public ZombieBase {
    DESCRIBED(ZombieBase)
public:
    void UpdateInit() override;  // does one step of the preparation
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    virtual void AttackObstacle(ObstacleBase& obs);
    void HandleDead();  // removes an enemy whose death leaves no body, with an effect

protected:
    // ---- What a kind of enemy does at the start of a life. The functions are called in this order.
    virtual void ResetLife() {}
    virtual void PrepareStates() { CacheStateManager(); }  // makes what decides about his actions
    virtual void ShowModel();
    virtual void Enter(AppearanceType) {}  // begins his entrance
    // Call this in each frame. It prepares the enemy in steps, and returns true when he has entered the
    // battle.
    bool StepTowardsAction();

    void OnTriggerEnter(engine::Collider& other) override;
    void UpdateAnimation();     // lets the animation tables go on, except while physics moves his body
    bool IsAtObstacle() const;  // whether he attacks a fence or the like that still stands
    void LeaveObstacle();
    bool LeavesBody() const { return !deadByToxic && !deadbyexplosion; }
    // The effect of a death by poison.
    virtual std::string PoisonCloud() const { return "Effects/Ef_PoisonExplosion_01"; }

private:
    // The pose of his bones in the template. A ragdoll moves some bones that no clip would put back.
    std::optional<RagdollHelper> firstPose;
};

}  // namespace Orvale
