#include "zombies/classic/zombie_state_manager.h"

#include <bit>

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/scene_object.h"
#include "game/helpers/c_debug.h"
#include "zombies/body/part_groups.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/gear/zombie_equipment.h"

namespace Orvale {

// ---- Names

StateNames& StateNames::Add(ZombieState state, Names names, std::string_view prefix) {
    for (const std::string_view name : names) states[std::string(prefix) + std::string(name)] = state;
    return *this;
}

StateNames& StateNames::AddParts(ZombieState state, std::string_view prefix, Names more) {
    Add(state,
        {"Head", "BodyUpper", "BodyBelow", "LeftArmUpper", "LeftArmBelow", "RightArmUpper", "RightArmBelow",
         "LeftLegUpper", "LeftLegBelow", "RightLegUpper", "RightLegBelow", "Fire", "Ice", "Lightning"},
        prefix);
    return Add(state, more, prefix);
}

ZombieState StateNames::Of(std::string_view name) const {
    const auto found = states.find(name);
    return found == states.end() ? ZombieState::None : found->second;
}

// ---- Beginning to lead an enemy

void ZombieStateManager::SetHandler(ZombieBase& zombie) {
    this->zombie = &zombie;
    Deactive();
    zombie.animManager = std::make_shared<AnimationManager>(SetFor(zombie), zombie.Object());
    // While OnStateChanged runs, another manager may replace this one. `lock` keeps this one alive until the
    // function returns.
    zombie.animManager->OnStateChanged = [watched = weak_from_this()](const AnimationInfo& previous,
                                                                      const AnimationInfo& current) {
        if (const auto manager = watched.lock()) manager->OnStateChanged(previous, current);
    };
    BeginLife();
}

void ZombieStateManager::ReuseHandler(ZombieBase& zombie) {
    this->zombie = &zombie;
    if (zombie.animManager) zombie.animManager->Reset();
    BeginLife();
}

void ZombieStateManager::Deactive() {
    if (const auto playing = std::exchange(zombie->animManager, nullptr)) playing->Deactive();
    animManager = nullptr;
}

void ZombieStateManager::BeginLife() {
    animManager = zombie->animManager;
    UnLockAll();
    prevState = nextState = ZombieState::None;
    currentState = ZombieState::Idle;
    actionSkill = AnimSkill::None;
    actionStrength = AnimStrength::Normal;
    attackType = AnimAttackType::None;
    appearType = AnimAppearType::None;
    moveType = AnimMoveType{engine::Random::Range(1, 10)};  // any gait from MoveWalk1 to MoveRun3
    deadType = AnimDeadType::None;
    InitCurrentLayer();
}

void ZombieStateManager::InitCurrentLayer() {
    BeHitByFire = false;
    currentStateManager = id;
    nextStateManager = StateManagerID::None;
    Write("CurrentStatus", currentState);
    WriteAction();
    Write("CurrentState", currentStateManager);
    Write("NextState", nextStateManager);
    Write("AppearType", appearType);
    Write("MoveType", moveType);
    Write("DeadType", deadType);
    SetMoveSpeed(zombie->moveSpeed);
}

void ZombieStateManager::SetAnimationSpeed(float animSp) {
    if (!animManager) return;
    animManager->SetAnimationSpeed(animSp);
    if (zombie->zombieEquipment) zombie->zombieEquipment->SetShieldSpeed(animSp);
}

// ---- Requests

bool ZombieStateManager::IsLock() {
    AutoUnlock();
    return curLock != AnimLock::None;
}

// An idle enemy should hold no lock, or he might stand there forever. So locks are released after some idle
// seconds. But the count also runs while he holds no lock, and each call in a frame adds to it, so a lock may
// end much earlier.
void ZombieStateManager::AutoUnlock() {
    if (currentState != ZombieState::Idle) return;
    countLockOnIdle += engine::Time::Delta();
    if (countLockOnIdle <= MAX_LOCK_TIME_ON_IDLE || curLock == AnimLock::None) return;
    // The lock BeingDead stays: the clip of his death may not have begun yet, but he has to die.
    curLock &= AnimLock::BeingDead;
    countLockOnIdle = 0;
}

int ZombieStateManager::GetPartNum(ZombiePart p) {
    constexpr int kNoPart = 0, kHead = 1;
    const auto bits = static_cast<int>(p);
    if (bits < 1) return kNoPart;
    if (p > ZombiePart::RightLegBelow) return kHead;
    return static_cast<int>(std::bit_width(static_cast<unsigned>(bits)));
}

bool ZombieStateManager::IsLegBlownOff(ZombiePart part, bool isExplode) {
    using enum ZombiePart;
    return isExplode && IsOneOf(part, {LeftLegUpper, LeftLegBelow, RightLegUpper, RightLegBelow});
}

void ZombieStateManager::Request(ZombieState state) {
    nextState = state;
    UpdateState();
}

void ZombieStateManager::RequestPlain(ZombieState state, AnimLock takes) {
    if (IsLock() || nextState != ZombieState::None) return;
    SetLock(takes);
    Request(state);
}

void ZombieStateManager::RequestUnlocked(ZombieState state) {
    if (!IsLock()) Request(state);
}

void ZombieStateManager::RequestAttack(ZombieState state, AnimAttackType atType) {
    if (IsLock()) return;
    attackType = atType;
    SetLock(AnimLock::Attacking);
    Request(state);
}

void ZombieStateManager::RequestChange(StateManagerID next) {
    nextStateManager = next;
    UnLock(AnimLock::Attacking);
    SetLock(AnimLock::ChangingState);
    Request(ZombieState::ChangeState);
}

bool ZombieStateManager::AdmitsHit(ZombiePart part, AnimSkill skill) const {
    return (IsZombiePart(part) || skill != AnimSkill::None) &&
           !IsLock(kBusy | AnimLock::BeHitting | AnimLock::BeingDead);
}

void ZombieStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool) {
    if (!AdmitsHit(beHitPart, beHitSkill)) return;
    actionPart = beHitPart;
    actionSkill = beHitSkill;
    UnLock(AnimLock::Attacking);
    SetLock(AnimLock::BeHitting);
    Request(ZombieState::BeHit);
}

// Usually the part or the skill decides with which clip he dies. An enemy who appears, climbs, jumps or
// changes his form dies with the clip for SpecState instead.
void ZombieStateManager::Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength) {
    const bool hasReason = IsZombiePart(beDeadPart) || beHitSkill != AnimSkill::None;
    if (hasReason && !IsLock(AnimLock::BeingDead | AnimLock::Disappear | AnimLock::Appear)) {
        UnLock(AnimLock::Attacking | AnimLock::BeHitting);
        RequestDeath(beDeadPart, beHitSkill, beHitStrength);
    } else if (IsLock(kBusy)) {
        UnLock(kBusy);
        RequestDeath(ZombiePart::None, AnimSkill::SpecState, beHitStrength);
    }
}

void ZombieStateManager::RequestDeath(ZombiePart part, AnimSkill skill, AnimStrength strength) {
    actionPart = part;
    actionSkill = skill;
    actionStrength = strength;
    SetLock(AnimLock::BeingDead);
    Request(ZombieState::Dead);
}

void ZombieStateManager::Appear(AnimAppearType apType) {
    if (animManager) animManager->InitAppearState(apType);
}

void ZombieStateManager::AppearLocked(AnimAppearType apType) {
    const bool hasClip = animManager && animManager->InitAppearState(apType);
    // An enemy who falls in as a ragdoll needs no clip.
    if (!hasClip && apType != AnimAppearType::FallDown_Ragdoll) return;
    currentState = ZombieState::Appear;
    SetLock(AnimLock::Appear);
}

void ZombieStateManager::UpdateState() {
    using enum ZombieState;
    constexpr int kLiesDown = 1, kStandsUp = 2;  // values of LieStep
    const ZombieState request = std::exchange(nextState, None);
    // The tables can't be asked for these states.
    if (IsOneOf(request, {None, Stand, StepUpFenceAndJump, JumpEnd, DropItem, PickUpItem}) ||
        request >= StopRush)
        return;
    const bool cannotFlinch = IsOneOf(currentState, {StepUpFenceAndJump, JumpEnd, LieDown, StandUp});
    if (request == BeHit && cannotFlinch) return;
    Write("CurrentStatus", request);
    if (IsOneOf(request, {Idle, Move, Jump})) Write("MoveType", moveType);
    if (IsOneOf(request, {Attack, Throw, Buff, Howl})) Write("AttackType", attackType);
    if (IsOneOf(request, {BeHit, Dead})) WriteAction();
    if (request == Dead) Write("DeadType", deadType);
    if (request == ChangeState) Write("NextState", nextStateManager);
    if (request == Appear) Write("AppearType", appearType);
    if (IsOneOf(request, {LieDown, StandUp})) Write("LieStep", request == LieDown ? kLiesDown : kStandsUp);
}

void ZombieStateManager::WriteAction() {
    Write("ActionPart", GetPartNum(actionPart));
    Write("ActionSkill", actionSkill);
    WriteFloat("ActionStrength", static_cast<float>(actionStrength));
}

// ---- Reports of the animation tables

// A clip has begun. The variables that asked for it are set back, or the tables would begin it again.
void ZombieStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    using enum ZombieState;
    currentAnimationInfo = current;
    const ZombieState state = names.Of(current.stateName);
    if (state == None) return;
    Record(state);
    switch (state) {
        case Idle:
            return OnIdleAfter(previous);
        case Attack:
        case Throw:
        case Buff:
            return Write("AttackType", 0);
        case BeHit:
            actionSkill = AnimSkill::None;
            if (!IsLock(AnimLock::BeingDead)) ClearAction();
            return;
        case Dead:
            ClearAction();
            deadType = AnimDeadType::None;
            Write("DeadType", deadType);
            return StripGear();
        case StepUpFenceAndJump:
            CDebug::Log("2. Walk to jump");
            return Write("JumpType", 0);
        default:
            return;
    }
}

// The enemy is idle again, and loses the lock that he held during the last clip. Only the lock Attacking
// stays until his pause after the attack is over.
void ZombieStateManager::OnIdleAfter(const AnimationInfo& previous) {
    switch (names.Of(previous.stateName)) {
        using enum ZombieState;
        case StepUpFenceAndJump:
            CDebug::Log("3. End jump animation");
            if (const auto walker = zombie->Get<ZombieWalkingBase>()) walker->JumpEndTransform();
            currentState = JumpEnd;
            return UnLock(AnimLock::Disappear);
        case Attack:
        case Throw:
        case Buff:
            return WaitZbForAttackDone();
        case BeHit:
            BeHitByFire = false;
            return UnLock(AnimLock::BeHitting);
        case ClimbUp:
            return UnLock(AnimLock::Disappear);
        case Appear:
            return UnLock(AnimLock::Appear);
        default:
            return;
    }
}

void ZombieStateManager::ClearAction() {
    actionPart = ZombiePart::None;
    actionSkill = AnimSkill::None;
    WriteAction();
}

void ZombieStateManager::StripGear() {
    const auto& gear = zombie->zombieEquipment;
    if (!gear) return;
    if (gear->hasHat || gear->Parasite()) gear->Remove(zombie->LastShotPlayer, EquipType::Hat);
    if (gear->hasShield) gear->Remove(zombie->LastShotPlayer, EquipType::Shield);
}

// In spite of its name, AttackSpeed is a time: the milliseconds from one attack to the next.
void ZombieStateManager::WaitZbForAttackDone() { zombie->attackTimer = zombie->AttackSpeed() / 1000; }

void ZombieStateManager::BecomeCrawler() {
    if (IsLock(AnimLock::BeingDead)) return;
    UnLock(AnimLock::ChangingState);
    // The shield has to go first. An enemy who loses it gets the manager of a walker, which would replace
    // that of a crawler.
    if (const auto& gear = zombie->zombieEquipment; gear && gear->hasShield)
        gear->Remove(zombie->LastShotPlayer, EquipType::Shield);
    zombie->ChangeStateManager<ZombieCrawlStateManager>();
    zombie->SlowDown();
}

}  // namespace Orvale
