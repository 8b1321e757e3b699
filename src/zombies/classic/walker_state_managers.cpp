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
    return engine::Index(speed <= 1.1f ? AnimMoveType::MoveWalk1
                         : speed <= 2  ? AnimMoveType::MoveWalkFast1
                                       : AnimMoveType::MoveRun1);
}

void ZombieWalkStateManager::SetMoveType() {
    Write("MoveType",
          moveType = Random::Range(0, 2) == 0 ? AnimMoveType::MoveRunAttack : AnimMoveType::MoveRushAttack);
}

void ZombieWalkStateManager::SetMoveSpeed(float speed) {
    if (!zombie->IsLostPart(PartGroups::Body | PartGroups::Legs))
        Write("MoveType", moveType = AnimMoveType{FirstGaitAt(speed) + Random::Range(0, 3)});
    WriteFloat("Speed", zombie->ClampSpeed(speed));
    Idle();
}

void ZombieWalkStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) {
    if (IsLegBlownOff(beHitPart, isExplode)) {
        const bool isOnItsWayDown =
            IsLock(AnimLock::ChangingState) ||
            (IsLock(kBusy | AnimLock::BeingDead) && currentStateManager == StateManagerID::Crawl);
        if (!isOnItsWayDown) RequestChange(StateManagerID::Crawl);
    } else if (AdmitsHit(beHitPart, beHitSkill)) {
        StateBehit(beHitPart, beHitSkill);
    }
}

void ZombieWalkStateManager::StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) {
    if (!zombie->IsBeyondFlinching()) ZombieStateManager::BeHit(beHitPart, beHitSkill, false);
}

void ZombieWalkStateManager::Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength) {
    if (IsLock(kBusy)) {
        deadType = AnimDeadType::None;
        return ZombieStateManager::Dead(ZombiePart::None, AnimSkill::None, beHitStrength);
    }
    if (IsLock(AnimLock::BeingDead)) return;
    if (!IsZombiePart(beDeadPart) && beHitSkill == AnimSkill::None) beDeadPart = ZombiePart::BodyUpper;
    if (IsOneOf(beDeadPart, {ZombiePart::Pumpkin, ZombiePart::Hat})) beDeadPart = ZombiePart::Head;
    deadType = AnimDeadType{beDeadPart == ZombiePart::Head        ? Random::Range(1, 4)
                            : beDeadPart == ZombiePart::BodyUpper ? Random::Range(4, 7)
                                                                  : 0};
    ZombieStateManager::Dead(beDeadPart, beHitSkill, beHitStrength);
}

void ZombieWalkStateManager::OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) {
    ZombieStateManager::OnStateChanged(previous, current);
    if (current.stateName.starts_with("BeHit.OnFire")) BeHitByFire = true;
    if (current.stateName.starts_with("Appear."))
        Write("AppearType", appearType = current.IsName("Appear.ClimbUp") && style != Style::Scientist
                                             ? AnimAppearType::ClimbUp
                                             : AnimAppearType::None);
    if (style == Style::Scientist) return;

    if (current.IsName("Normal.JumpEnd")) Record(ZombieState::Idle);
    if (current.IsName("Normal.Waiting")) UnLock(AnimLock::Disappear);
    if (current.IsName("Normal.BeforeCrawl")) {
        currentStateManager = StateManagerID::Crawl;
        Write("NextState", nextStateManager = StateManagerID::None);
    }
    if (current.IsName("Normal.CrawlIdle")) BecomeCrawler();
}

void ZombieWalkStateManager::OnIdleAfter(const AnimationInfo& previous) {
    ZombieStateManager::OnIdleAfter(previous);
    if (previous.IsName("Move")) UnLock(AnimLock::BeHitting);
    if (previous.IsName("Normal.JumpEnd")) UnLock(AnimLock::Jumping);
}

// ---- The athlete, whom only lightning stops in his rush

ZombieAthleteStateManager::ZombieAthleteStateManager()
    : ZombieWalkStateManager(Style::Athlete, StateManagerID::Athlete, AnimGlobalState::Athlete,
                             kAthleteNames) {}

void ZombieAthleteStateManager::SetMoveSpeed(float speed) {
    moveType = zombie->rushAttack ? AnimMoveType::MoveRushAttack
                                  : AnimMoveType{FirstGaitAt(speed) + Random::Range(0, 3)};
    zombie->moveSpeed = zombie->rushAttack ? speed * 4 : speed;
    WriteFloat("Speed", speed);
    Write("MoveType", moveType);
    Idle();
}

void ZombieAthleteStateManager::StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) {
    if (zombie->rushAttack && beHitSkill != AnimSkill::Lightning) return;
    zombie->rushAttack = false;
    SetMoveSpeed(zombie->originalSpeed);
    ZombieStateManager::BeHit(beHitPart, beHitSkill, false);
}

// ---- The scientist, who never crawls

ZombieScientistStateManager::ZombieScientistStateManager()
    : ZombieWalkStateManager(Style::Scientist, StateManagerID::Scientist, AnimGlobalState::Scientist,
                             kScientistNames) {}

void ZombieScientistStateManager::SetMoveSpeed(float speed) {
    WriteFloat("Speed", speed);
    Write("MoveType", moveType = AnimMoveType{FirstGaitAt(speed)});
}

void ZombieScientistStateManager::BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) {
    ZombieStateManager::BeHit(beHitPart, beHitSkill, isExplode);
}

void ZombieScientistStateManager::Dead(ZombiePart, AnimSkill beHitSkill, AnimStrength beHitStrength) {
    ZombieWalkStateManager::Dead(ZombiePart::Head, beHitSkill, beHitStrength);
}

void ZombieScientistStateManager::OnStateChanged(const AnimationInfo& previous,
                                                 const AnimationInfo& current) {
    const ZombieState state = kScientistNames.Of(current.stateName);
    if (state == ZombieState::Dead) zombie->Explose(false);
    if (state == ZombieState::BeHit) zombie->DropPoison();
    ZombieWalkStateManager::OnStateChanged(previous, current);
}

}  // namespace Orvale
