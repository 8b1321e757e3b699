#pragma once

#include "zombies/zombie_special_new.h"

namespace Orvale {

// One that never touches the ground: its agent stays off, and it moves and turns by itself.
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
    AnimAttackType GetAttackType() override { return AnimAttackType::ThrowStone; }

protected:
    void OnLateFrame() override {
        ZombieSpecialNew::OnLateFrame();
        if (IsActing()) UpdateDissolve();  // for the second time in this frame: they go twice as fast
    }
};

}  // namespace Orvale
