#pragma once

#include "zombies/zombie_special_new.h"

namespace Orvale {

// The base class of bat, mad genius and raven, which never touch the ground. They need no navigation agent,
// so all functions that move an enemy by his agent do nothing here. The derived classes move and turn the
// enemy. They name ZombieSpecialNew in DESCRIBED, because this class has no description of its own.
class FlyingZombie : public ZombieSpecialNew {
public:
    void InitAgent() override {}
    void SetAgentEnable(bool) override {}
    void SetAgentIsStopped(bool) override {}
    void SetAgentSpeed() override {}
    void UpdateDestination() override {}
    void UpdateRotation() override {}
    void DetectPositionAvailable() override {}
    void UpdatePositionAvailable() override {}
    void ResetCheckPositionAvailable() override {}
    void UpdateIsTargetReached() override {}
    void SetIsTargetReached(bool) override {}
    void PushBack(Vec3, float) override {}
    // The attack leaves the mark of a thrown stone on the player's screen.
    AnimAttackType GetAttackType() override { return AnimAttackType::ThrowStone; }

protected:
    void OnLateFrame() override {
        ZombieSpecialNew::OnLateFrame();
        // The base class has already called UpdateDissolve in this frame. So dead flyers dissolve twice as
        // fast as other enemies.
        if (IsActing()) UpdateDissolve();
    }
};

}  // namespace Orvale
