#include "zombies/classic/zombie_route_follower.h"

#include "core/paths/d_route.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/classic/zombie_state_manager.h"

namespace Orvale {

DESCRIBE(ZombieRouteFollower)

void ZombieRouteFollower::Enter(AppearanceType) {
    myRagdollState = RagdollState::All;
    targetReached = false;
    routeFactor = 0;
    way = FindRoute();
    if (!way) {
        engine::log::Error("--> zombie: this map has no route for " + Name());
        return DeadImmediately();
    }
    Object().SetPlace(way->GetPositionOnRoute(0), way->GetOrientationOnRoute(0));
    SetMoveSpeed(originalSpeed * animSpeed);
    Move();
}

void ZombieRouteFollower::OnFrame() {
    if (!StepTowardsAction()) return;
    ZombieBase::OnFrame();
    if (IsLiving()) {
        UpdateState(GetCurrentState());
    } else if (!isDespawned && GetCurrentState() == ZombieState::Dead) {
        const ZombieState before = std::exchange(stateManager->prevState, ZombieState::Dead);
        const bool isFirstFrameOfDeath = before != ZombieState::Dead;
        if (isFirstFrameOfDeath) {
            LeaveObstacle();
            Fall();
        }
    }
    UpdateAnimation();
}

void ZombieRouteFollower::UpdateIdle() {
    if (beLocked) return;
    if (IsAtObstacle()) {
        if (!stateManager->IsLock()) Attack(GetTarget(), ZombieModel::None);
    } else if (targetReached) {
        OnPlayerReached();
    } else {
        Move();
    }
}

bool ZombieRouteFollower::CanMove() {
    if (beLocked) Idle();
    return !beLocked && !isAnimPause;
}

void ZombieRouteFollower::FollowRoute() {
    routeFactor = engine::Clamp01(routeFactor + engine::Time::Delta() * moveSpeed / way->GetLength());
    Object().SetPlace(way->GetPositionOnRoute(routeFactor), way->GetOrientationOnRoute(routeFactor));
}

void ZombieRouteFollower::OnPlayerReached() {
    targetReached = true;
    if (!stateManager->IsLock() && IsReadyForAttack() && IsSafeToChangeState())
        Attack(GetTarget(), ZOMBIE_TYPE());
}

ZombieBase::Vec3 ZombieRouteFollower::TargetsChest() const {
    constexpr float kBelowEyes = 0.35f;  // metres
    return targetPlayer()->GetTransform().Position() - Vec3::Up() * kBelowEyes;
}

// Nothing calls this function today. In a battle in which the player defends beacons (Pylon), it would make
// the nearest beacon the target of other enemies. An enemy on a route can't go there, so he keeps his target.
bool ZombieRouteFollower::FindBeacon() {
    const GameHub& system = *GameHub::instance();
    return system.SubMissionType == SubMissionType::Pylon ? static_cast<bool>(system.player)
                                                          : ZombieBase::FindBeacon();
}

void ZombieRouteFollower::CallOnMissPartChange() {
    ZombieBase::CallOnMissPartChange();
    stateManager->SetMoveSpeed(moveSpeed);
}

void ZombieRouteFollower::ObstacleDown() {
    if (GetCurrentState() != ZombieState::Attack) curObs = nullptr;
    stateManager->UnLockAll();
    Idle();
}

}  // namespace Orvale
