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

    void UpdateInit() override;
    void CacheStateManager() override;
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    virtual void ZombieUpdate(float deltaTime);
    void OnPlayerReached(float deltaTime);
    void AttackDone() override;

    void ChooseDestination() override;
    void ChangeDestination() override { ChooseDestination(); }
    void UpdateDistanceToTarget() override;
    void Teleport(Vec3 pos) override;
    void WarpOutZombie(Vec3 pos) override;
    void SetAgentPriority(int val) override;

protected:
    void OnFrame() override;
    void OnPhysicsStep() override;

    float moveDelay = 0;  // until it walks on

private:
    void DropInAsRagdoll();
    void CheckHideShadow(AppearanceType apptype);
    engine::Routine<> ShowShadowNextFrame();
    void CheckFallIntoHole();
    void SetBox(Vec3 size);
    void PutBoxOverFeet();
    bool JumpsAtWayPoint(float deltaTime);
    bool HasVictim() const { return curBehavior == ZombieBehavior::Attack && curVictim; }
    bool IsAtObstacle() const;
    void LeaveObstacle();

    void UpdateIdle(float deltaTime);
    void SetOut();
    void UpdateMove(float deltaTime);
    void StandStill();
    void Arrive();
    void UpdateAppear();
    void UpdateJumpEnd();
    void UpdateDead();

    bool isUpdateColliderWhenAppear = false;
};

}  // namespace Orvale
