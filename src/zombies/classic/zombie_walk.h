#pragma once

#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

// The classic walker: in each physics step it does what the state of its animation tables asks for.
class ZombieWalk : public ZombieWalkingBase {
    DESCRIBED(ZombieWalkingBase)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Homeless; }
    float AGENT_HEIGHT() const override { return 2; }
    float AGENT_RADIUS() const override;
    int AGENT_PRIORITY() const override { return 50; }

    void CacheStateManager() override;
    virtual void ZombieUpdate(float deltaTime);
    void AttackDone() override;

    void UpdateDistanceToTarget() override;
    void WarpOutZombie(Vec3 pos) override;
    void SetAgentPriority(int val) override;

protected:
    void PrepareStates() override;
    void Enter(AppearanceType appType) override;
    void OnFrame() override;
    void OnPhysicsStep() override;

    // ---- Where the kinds that build on it differ
    virtual bool IsUpright() const { return true; }  // its box changes with what it does
    virtual AnimAppearType EntranceFor(AppearanceType appType);
    virtual void UpdateIdle(float deltaTime);
    virtual void UpdateMove(float deltaTime);
    virtual void UpdateDead();
    virtual bool MayStandStill(float deltaTime) { return IsStopable(deltaTime) && !justjumped; }
    virtual bool AttacksFromAfar(float /*deltaTime*/) { return false; }  // true keeps it standing
    virtual void OnPlayerReached(float deltaTime);
    virtual void Strike() { Attack(GetTarget(), ZombieModel::None); }

    void StandStill();
    void BeHitWithAllEffects(const PartHit& hit);  // of the bullet, also when it did no damage

    float moveDelay = 0;  // until it walks on

private:
    void DropInAsRagdoll();
    void CheckHideShadow(AppearanceType apptype);
    engine::Routine<> ShowShadowNextFrame();
    void CheckFallIntoHole();
    void SetBox(Vec3 size);
    bool JumpsAtWayPoint(float deltaTime);

    void SetOut();
    void Arrive();
    void UpdateAppear();
    void UpdateJumpEnd();

    bool isUpdateColliderWhenAppear = false;
};

}  // namespace Orvale
