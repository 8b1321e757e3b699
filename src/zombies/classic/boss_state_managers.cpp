#include "zombies/classic/boss_state_managers.h"

#include "core/is_one_of.h"
#include "game/helpers/c_debug.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

using State = ZombieState;
using Set = AnimGlobalState;
using Id = StateManagerID;

// What the names of the states in the animation tables mean.
const StateNames kChiefNames = StateNames()
                                   .Add(State::Idle, {"Idle", "IdleAttack"})
                                   .Add(State::Move, {"Move"})
                                   .Add(State::Attack, {"Attack"})
                                   .Add(State::BeHit, {"BeHit"})
                                   .Add(State::Dead, {"Dead"})
                                   .Add(State::Appear, {"AppearJump"});
const StateNames kQueenNames = StateNames(kChiefNames)
                                   .Add(State::Howl, {"Howl"})
                                   .Add(State::HowlBack, {"HowlLoop"})
                                   .Add(State::WaitingToAttack, {"Loop.BeHit"});
const StateNames kButcherNames =
    StateNames()
        .Add(State::Idle, {"Butcher.Idle"})
        .Add(State::Move, {"Move", "MoveNor", "MoveSlow", "MoveAttack", "MoveBack", "Walk"}, "Butcher.")
        .Add(State::Attack, {"AttackGun1", "AttackKnife1", "AttackGun2"}, "Butcher.")
        .Add(State::BeHit, {"BeHit1", "BeHit2"}, "Butcher.")
        .Add(State::Dead, {"Butcher.Dead"})
        .Add(State::Appear, {"AppearJump", "AppearAngry"}, "Butcher.")
        .Add(State::Howl, {"Butcher.Howl"});

}  // namespace

void LeapingBossStateManager::InitCurrentLayer() {
    appearType = AnimAppearType::Jump;
    moveType = AnimMoveType::MoveRun1;
    ZombieStateManager::InitCurrentLayer();
}

void LeapingBossStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) {
    if (IsOneOf(beHitSkill, guardBreakers)) ZombieStateManager::BeHit(beHitPart, beHitSkill, isExplode);
}

void LeapingBossStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    zombie->OnAnimationChanged(current.stateName, previous.stateName);
    const State before = currentState;
    ZombieStateManager::OnStateChanged(previous, current);
    // The clip has begun. Without this, the tables would begin the entrance or the howl again.
    if (currentState == State::Appear && before != State::Appear) {
        appearType = AnimAppearType::None;
        Write("AppearType", appearType);
    }
    if (currentState == State::Howl) {
        attackType = AnimAttackType::None;
        Write("AttackType", attackType);
    }
}

// A boss loses the lock Attacking at once. Other enemies keep it during the pause after an attack.
void LeapingBossStateManager::OnIdleAfter(const AnimationInfo& previous) {
    ZombieStateManager::OnIdleAfter(previous);
    UnLock(AnimLock::Attacking);
}

ZombieChiefStateManager::ZombieChiefStateManager()
    : LeapingBossStateManager(Style::Other, Id::Chief, Set::Chief, kChiefNames, {AnimSkill::RunOutAmor}) {}

ZombieQueenStateManager::ZombieQueenStateManager()
    : LeapingBossStateManager(Style::Other, Id::Queen, Set::Queen, kQueenNames, {AnimSkill::RunOutAmor}) {}

// UpdateState writes the attack type together with a howl. No tables of the Queen use this type today.
void ZombieQueenStateManager::Howl() {
    attackType = AnimAttackType::LeftHandDown;
    LeapingBossStateManager::Howl();
}

ZombieButcherStateManager::ZombieButcherStateManager()
    : LeapingBossStateManager(Style::Butcher, Id::Butcher, Set::Butcher, kButcherNames,
                              {AnimSkill::Butcher1, AnimSkill::Butcher2}) {}

void ZombieButcherStateManager::Move() {
    if (!IsLock()) moveType = AnimMoveType::MoveRun1;
    LeapingBossStateManager::Move();
}

// After a howl he runs at the player to strike him.
void ZombieButcherStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    CDebug::Log("Butcher anim: " + current.stateName + " " + previous.stateName);
    LeapingBossStateManager::OnStateChanged(previous, current);
    if (currentState == State::Move) {
        moveType = AnimMoveType::None;
        Write("MoveType", moveType);
    }
    if (!current.IsName("Butcher.Howl")) return;
    moveType = AnimMoveType::MoveRunAttack;
    Write("MoveType", moveType);
    LeapingBossStateManager::Move();
}

}  // namespace Orvale
