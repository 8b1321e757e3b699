#include "zombies/classic/zombie_charger.h"

#include "zombies/classic/zombie_state_manager.h"

namespace Orvale {

DESCRIBE(ZombieCharger, alphaDistance)

void ZombieCharger::SetWayPoint(const ObjectRef& t) {
    if (IsUpright()) ZombieWalk::SetWayPoint(t);
}

AnimAppearType ZombieCharger::EntranceFor(AppearanceType appType) {
    return IsUpright() ? ZombieWalk::EntranceFor(appType) : AnimAppearType::None;
}

bool ZombieCharger::IsTargetReached(bool) {
    return curDistanceToTarget - ExtraReach() < GetAttackRange() && !isBehindWall(GetTargetPosition());
}

void ZombieCharger::UpdateIdle(float deltaTime) {
    if (beLocked) return;
    const bool hasJustEntered = stateManager->prevState == ZombieState::Appear;
    if (hasJustEntered) moveDelay = 0;
    if (moveDelay > 0 && IsLiving()) RotateTowardsPlayer(deltaTime);
    ZombieWalk::UpdateIdle(deltaTime);
}

void ZombieCharger::UpdateMove(float deltaTime) {
    if (beLocked)
        Idle();
    else
        ZombieWalk::UpdateMove(deltaTime);
}

}  // namespace Orvale
