#include "zombies/classic/state_managers.h"

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "zombies/body/part_groups.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Random;

namespace {

StateNames NamesOfAllWalkers() {
    using enum ZombieState;
    return StateNames()
        .Add(Idle, {"Normal.Idle"})
        .Add(LieDown, {"Normal.LieDown"})
        .Add(StepUpFenceAndJump, {"StepUpFenceAndJump", "JumpNow", "StepUp"}, "Move.")
        .Add(Appear,
             {"CreepOut", "ClimbUp", "FallDown", "JumpLeft", "JumpRight", "JumpWindow1", "JumpWindow2",
              "JumpWindow3", "JumpWindow4", "JumpTube", "JumpContainer", "JumpLancan", "JumpUp"},
             "Appear.");
}

StateNames NamesOfWalker() {
    using enum ZombieState;
    return NamesOfAllWalkers()
        .Add(Move, {"Walk1", "Walk2", "Walk3", "WalkFast1", "WalkFast2", "WalkFast3", "Run1", "Run2", "Run3"},
             "Move.Move")
        .Add(Attack, {"LeftHandDown", "LeftHandUp", "RightHandDown", "RightHandUp", "Head", "RightHandStick"},
             "Attack.")
        .Add(Throw, {"Normal.Throw", "Normal.ThrowLoop"})
        .Add(Buff, {"Normal.Buff"})
        .Add(Jump, {"Normal.JumpBegin"})
        .Add(ClimbUp, {"Normal.ClimbUp"})
        .Add(ClimbDown, {"Normal.ClimbDown"})
        .Add(ChangeState, {"Normal.BeforeCrawl"})
        .AddParts(BeHit, "BeHit.", {"OnFire1", "OnFire2", "OnFire3", "Electric", "Throw"})
        .AddParts(Dead, "Dead.",
                  {"Head1", "Head2", "Head3", "BodyUpper1", "BodyUpper2", "BodyUpper3", "OnFire1", "OnFire2",
                   "OnFire3", "SpecState", "Explosion"});
}

const StateNames kWalkerNames = NamesOfWalker().Add(ZombieState::Appear, {"Appear.JumpAnyHeight"});
const StateNames kAthleteNames = NamesOfWalker()
                                     .Add(ZombieState::Attack, {"Attack.RushAttack"})
                                     .Add(ZombieState::Move, {"Move.MoveRushAttack"});
const StateNames kScientistNames = NamesOfAllWalkers()
                                       .Add(ZombieState::Move, {"Walk1", "WalkFast1", "Run1"}, "Move.Move")
                                       .Add(ZombieState::Attack, {"Attack", "Attack2"})
                                       .Add(ZombieState::BeHit,
                                            {"Head", "Body", "LeftArm", "RightArm", "LeftLeg", "RightLeg",
                                             "Fire", "Ice", "Lightning", "OnFire1", "Electric"},
                                            "BeHit.")
                                       .Add(ZombieState::Dead, {"Dead", "Dead.SpecState"});

}  // namespace

// ---- The walker

ZombieWalkStateManager::ZombieWalkStateManager()
    : ZombieStateManager(Style::Walk, StateManagerID::Normal, AnimGlobalState::Walk, kWalkerNames) {}

AnimGlobalState ZombieWalkStateManager::SetFor(const ZombieBase& zombie) const {
    if (style != Style::Walk) return ZombieStateManager::SetFor(zombie);
    switch (zombie.GetZombieType()) {
        case ZombieModel::NormalFemale:
            return AnimGlobalState::Female;
        case ZombieModel::NormalMale:
            return AnimGlobalState::Male;
        case ZombieModel::Hazmat:
            return AnimGlobalState::Hazmat;
        case ZombieModel::HazmatBurn:
            return AnimGlobalState::HazmatBurn;
        case ZombieModel::Spitter:
            return AnimGlobalState::Spitter;
        default:
            return AnimGlobalState::Walk;
    }
}

int ZombieWalkStateManager::FirstGaitAt(float speed) {
    constexpr float kFastestWalk = 1.1f, kFastestFastWalk = 2;  // metres a second
    if (speed <= kFastestWalk) return engine::Index(AnimMoveType::MoveWalk1);
    if (speed <= kFastestFastWalk) return engine::Index(AnimMoveType::MoveWalkFast1);
    return engine::Index(AnimMoveType::MoveRun1);
}

void ZombieWalkStateManager::SetMoveType() {
    moveType = Random::Range(0, 2) == 0 ? AnimMoveType::MoveRunAttack : AnimMoveType::MoveRushAttack;
    Write("MoveType", moveType);
}

// Chooses one of the three clips for this speed. An enemy who has lost a part of his body or a leg keeps his
// clip. He stands for a moment, because the tables begin a new gait only from the idle state.
void ZombieWalkStateManager::SetMoveSpeed(float speed) {
    if (!zombie->IsLostPart(PartGroups::Body | PartGroups::Legs)) {
        moveType = AnimMoveType{FirstGaitAt(speed) + Random::Range(0, 3)};
        Write("MoveType", moveType);
    }
    WriteFloat("Speed", zombie->ClampSpeed(speed));
    Idle();
}

// He can lose a leg in the middle of nearly every other action, but only once.
void ZombieWalkStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) {
    if (IsLegBlownOff(beHitPart, isExplode)) {
        const bool isBecomingCrawler =
            IsLock(AnimLock::ChangingState) ||
            (IsLock(kBusy | AnimLock::BeingDead) && currentStateManager == StateManagerID::Crawl);
        if (!isBecomingCrawler) RequestChange(StateManagerID::Crawl);
    } else if (AdmitsHit(beHitPart, beHitSkill)) {
        StateBehit(beHitPart, beHitSkill);
    }
}

void ZombieWalkStateManager::StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) {
    if (!zombie->IsBeyondFlinching()) ZombieStateManager::BeHit(beHitPart, beHitSkill, /*isExplode=*/false);
}

// The clip depends on the part that was hit. The head and the chest have three clips each, and all other
// parts one. A hit on the hat or the pumpkin counts as one on the head.
void ZombieWalkStateManager::Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength) {
    if (IsLock(kBusy)) {
        // Without a part and a skill, the base class chooses the clip for SpecState.
        deadType = AnimDeadType::None;
        return ZombieStateManager::Dead(ZombiePart::None, AnimSkill::None, beHitStrength);
    }
    if (IsLock(AnimLock::BeingDead)) return;
    if (!IsZombiePart(beDeadPart) && beHitSkill == AnimSkill::None) beDeadPart = ZombiePart::BodyUpper;
    if (IsOneOf(beDeadPart, {ZombiePart::Pumpkin, ZombiePart::Hat})) beDeadPart = ZombiePart::Head;
    deadType = AnimDeadType::None;
    // The numbers 1 to 3 are the types DeadHeadType, and 4 to 6 the types DeadBodyUpperType.
    if (beDeadPart == ZombiePart::Head) deadType = AnimDeadType{Random::Range(1, 4)};
    if (beDeadPart == ZombiePart::BodyUpper) deadType = AnimDeadType{Random::Range(4, 7)};
    ZombieStateManager::Dead(beDeadPart, beHitSkill, beHitStrength);
}

void ZombieWalkStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    ZombieStateManager::OnStateChanged(previous, current);
    if (current.stateName.starts_with("BeHit.OnFire")) BeHitByFire = true;
    if (current.stateName.starts_with("Appear.")) {
        // The clip has begun, so the request is done. But ClimbUp stays set, except for the scientist.
        const bool keepsType = current.IsName("Appear.ClimbUp") && style != Style::Scientist;
        appearType = keepsType ? AnimAppearType::ClimbUp : AnimAppearType::None;
        Write("AppearType", appearType);
    }
    if (style == Style::Scientist) return;

    if (current.IsName("Normal.JumpEnd")) Record(ZombieState::Idle);
    if (current.IsName("Normal.Waiting")) UnLock(AnimLock::Disappear);
    // "BeforeCrawl" is the clip in which he falls after he has lost a leg. "CrawlIdle" follows.
    if (current.IsName("Normal.BeforeCrawl")) {
        currentStateManager = StateManagerID::Crawl;
        nextStateManager = StateManagerID::None;
        Write("NextState", nextStateManager);
    }
    if (current.IsName("Normal.CrawlIdle")) BecomeCrawler();
}

void ZombieWalkStateManager::OnIdleAfter(const AnimationInfo& previous) {
    ZombieStateManager::OnIdleAfter(previous);
    if (previous.IsName("Move")) UnLock(AnimLock::BeHitting);
    if (previous.IsName("Normal.JumpEnd")) UnLock(AnimLock::Jumping);
}

// ---- The athlete. He can rush at the player (`rushAttack`), four times as fast as he walks. During a rush
// he flinches only at lightning, which also ends the rush.

ZombieAthleteStateManager::ZombieAthleteStateManager()
    : ZombieWalkStateManager(Style::Athlete, StateManagerID::Athlete, AnimGlobalState::Athlete,
                             kAthleteNames) {}

void ZombieAthleteStateManager::SetMoveSpeed(float speed) {
    constexpr float kRushFactor = 4;
    moveType = zombie->rushAttack ? AnimMoveType::MoveRushAttack
                                  : AnimMoveType{FirstGaitAt(speed) + Random::Range(0, 3)};
    zombie->moveSpeed = zombie->rushAttack ? speed * kRushFactor : speed;
    WriteFloat("Speed", speed);
    Write("MoveType", moveType);
    Idle();
}

void ZombieAthleteStateManager::StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) {
    if (zombie->rushAttack && beHitSkill != AnimSkill::Lightning) return;
    zombie->rushAttack = false;
    SetMoveSpeed(zombie->originalSpeed);
    ZombieStateManager::BeHit(beHitPart, beHitSkill, /*isExplode=*/false);
}

// ---- The scientist. He never becomes a crawler, drops his bottle of poison when he is hit, and explodes
// when he dies.

ZombieScientistStateManager::ZombieScientistStateManager()
    : ZombieWalkStateManager(Style::Scientist, StateManagerID::Scientist, AnimGlobalState::Scientist,
                             kScientistNames) {}

void ZombieScientistStateManager::SetMoveSpeed(float speed) {
    WriteFloat("Speed", speed);
    moveType = AnimMoveType{FirstGaitAt(speed)};
    Write("MoveType", moveType);
}

// Calls the function of ZombieStateManager, because the walker's BeHit would make him a crawler.
void ZombieScientistStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) {
    ZombieStateManager::BeHit(beHitPart, beHitSkill, isExplode);
}

// He always dies as if he had been hit on the head.
void ZombieScientistStateManager::Dead(ZombiePart, AnimSkill beHitSkill, AnimStrength beHitStrength) {
    ZombieWalkStateManager::Dead(ZombiePart::Head, beHitSkill, beHitStrength);
}

void ZombieScientistStateManager::OnStateChanged(const AnimationInfo& previous,
                                                 const AnimationInfo& current) {
    const ZombieState state = kScientistNames.Of(current.stateName);
    if (state == ZombieState::Dead) zombie->Explose(/*despawn=*/false);
    if (state == ZombieState::BeHit) zombie->DropPoison();
    ZombieWalkStateManager::OnStateChanged(previous, current);
}

}  // namespace Orvale
