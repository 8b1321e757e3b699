#pragma once

#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

// The classic walker: an older kind of enemy, whose clips are chosen by animation tables. The tables also say
// in which state he is, and ZombieUpdate does what belongs to that state: he stands, walks, attacks or gets
// up. An unseen object, the explorer, walks ahead of him and finds the way.
class ZombieWalk : public ZombieWalkingBase {
    DESCRIBED(ZombieWalkingBase)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Homeless; }
    float AGENT_HEIGHT() const override { return 2; }
    float AGENT_RADIUS() const override;
    int AGENT_PRIORITY() const override { return 50; }

    void CacheStateManager() override;
    virtual void ZombieUpdate(float deltaTime);  // one physics step of the enemy's current state
    void AttackDone() override;

    void UpdateDistanceToTarget() override;
    void WarpOutZombie(Vec3 pos) override;  // lets him glide to `pos` within half a second
    void SetAgentPriority(int val) override;

protected:
    void PrepareStates() override;
    void Enter(AppearanceType appType) override;
    void OnFrame() override;
    void OnPhysicsStep() override;

    // ---- What derived classes can change
    // Whether the collider of this kind changes with the state, for example when he crawls. The result says
    // nothing about his present pose.
    virtual bool IsUpright() const { return true; }
    virtual AnimAppearType EntranceFor(AppearanceType appType);  // the clip of his entrance
    virtual void UpdateIdle(float deltaTime);
    virtual void UpdateMove(float deltaTime);
    virtual void UpdateDead();
    // Whether he stops on his way when his explorer gets no further. Right after a jump he doesn't.
    virtual bool MayStandStill(float deltaTime) { return IsStopable(deltaTime) && !justjumped; }
    // Attacks from where he stands, if he can. As long as the result is true, he doesn't walk on.
    virtual bool AttacksFromAfar(float /*deltaTime*/) { return false; }
    virtual void OnPlayerReached(float deltaTime);
    virtual void Strike() { Attack(GetTarget(), ZombieModel::None); }  // None: with the usual sound

    void StandStill();
    // Lets the bullet's effects happen even if the hit did no damage.
    void BeHitWithAllEffects(const PartHit& hit);

    float moveDelay = 0;  // seconds until he walks on

private:
    void DropInAsRagdoll();                        // the enemy's entrance is a limp fall from above
    void CheckHideShadow(AppearanceType apptype);  // some entrances begin without a shadow
    engine::Routine<> ShowShadowNextFrame();       // waits longer than its name says: a tenth of a second
    void CheckFallIntoHole();                      // kills him if his body has fallen too deep
    void SetBox(Vec3 size);                        // sets the size of his collider
    bool JumpsAtWayPoint(float deltaTime);         // whether he is at a way point, from which he jumps

    void SetOut();  // begins to walk
    void Arrive();  // at a place to which the mission's script has sent him
    void UpdateAppear();
    void UpdateJumpEnd();

    bool isUpdateColliderWhenAppear = false;  // whether his collider follows his feet during his entrance
};

}  // namespace Orvale
