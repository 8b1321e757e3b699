#include "zombies/classic/zombie_walking_base.h"

#include "battle/gun_hits.h"
#include "battle/level/zombie_way_point.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/visual.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "player/player_controller.h"
#include "zombies/body/zombie_ragdoll.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/gear/zombie_equipment.h"

namespace Orvale {

using engine::Navigation, engine::Random, engine::Time, engine::Vec3;

// ---- Jumps at way points. Down it follows a curve; over a fence or up a step its clip carries it.

void ZombieWalkingBase::JumpDown(engine::SceneObject& wp) {
    const auto point = wp.Get<ZombieWayPoint>();
    const WayPointAction action = point->ActionType;
    CDebug::Log("1. Reach to waypoint and jump");
    if (action > WayPointAction::StepUp) {  // no clip would end such a jump
        curWayPoint = nullptr;
        if (action == WayPointAction::AttackNow && ZOMBIE_TYPE() == ZombieModel::Scientist)
            attackAfterAppear = true;
        stateManager->UnLockAll();
        StopNavigation();
        return Idle();
    }
    stateManager->SetLock(AnimLock::Disappear);
    stateManager->currentState = ZombieState::StepUpFenceAndJump;
    animManager->SetInteger("CurrentStatus", engine::Index(ZombieState::StepUpFenceAndJump));
    animManager->SetInteger("JumpType", engine::Index(action) + 1);
    CDebug::Log(engine::Format("JumpDown {0}  {1}", Name(), navAgent->IsEnabled() ? "True" : "False"));
    StopNavigation();
    navAgent->SetEnabled(false);
    if (action == WayPointAction::JumNow) ApplyNewJump(*point);
}

void ZombieWalkingBase::ApplyNewJump(const ZombieWayPoint& jumpFromPoint) {
    prepareJump = startJump = true;
    isNavMoving = false;
    const JumpPathInfo path = jumpFromPoint.GetJumpPathInfo();
    jumpCurve = path.jumpCurve;
    jumpDes = jumpCurve.GetPoint(1);
    currentJumpTime = 0;
    wholeJumpTime = path.distanceJumpY < 1
                        ? path.distanceJumpX / 5.5f
                        : std::sqrt(2 * path.distanceJumpY / std::abs(engine::Physics::Gravity().y));
    wholeJumpTime = std::max(wholeJumpTime, Time::PhysicsStep());
    jumpActionAnimDuration = wholeJumpTime > jumpActionAnimOriginalDuration ? jumpActionAnimOriginalDuration
                                                                            : wholeJumpTime / 2.5f;
    fallingAnimDuration = wholeJumpTime - jumpActionAnimDuration;
    ActiveShadow(false);
}

void ZombieWalkingBase::SetClipSpeed(float speed) {
    stateManager ? stateManager->SetAnimationSpeed(speed) : GetAnimator()->SetSpeed(speed);
}

void ZombieWalkingBase::UpdateJumpState() {
    if (!startJump) return;
    if (beingSlow) return SetClipSpeed(0);
    currentJumpTime += Time::Delta();
    if (prepareJump) {
        SetClipSpeed(1);
        prepareJump = currentJumpTime <= prepareJumpOriginalDuration;
        if (!prepareJump) currentJumpTime = 0;
        return;
    }
    if (currentJumpTime > wholeJumpTime) return OnEndJump();
    SetPosition(jumpCurve.GetPoint(currentJumpTime / wholeJumpTime));
    SetClipSpeed(currentJumpTime < jumpActionAnimDuration
                     ? jumpActionAnimOriginalDuration / jumpActionAnimDuration
                     : fallingAnimOriginalDuration / fallingAnimDuration);
}

void ZombieWalkingBase::OnEndJump() {
    SetClipSpeed(1);
    startJump = false;
    ActiveShadow(true);
    JumpNowEndTransform();
}

void ZombieWalkingBase::JumpNowEndTransform() {
    SetPosition(jumpDes);
    ForceUpdateNewAgentPos(Navigation::Nearest(jumpDes, 1).value_or(jumpDes));
    curWayPoint = nullptr;
}

void ZombieWalkingBase::JumpEndTransform() {
    if (startJump) OnEndJump();
    const Vec3 feet = GetBoneTransform("Bip001/Bip001 Footsteps")->Position();
    SetPosition(Navigation::Nearest(feet, 1).value_or(feet));
    explorer->SetPlace(Position(), Turn());
    ForceUpdateNewAgentPos(Position() + Object().Forward());
    curWayPoint = nullptr;
}

// ---- Pushes and throws

void ZombieWalkingBase::PushBack(Vec3 dir, float force) {
    ZombieBase::PushBack(dir, force);
    if (!isPushBack || !navAgent) return;  // nothing would end it
    PauseNavigation();
    TriggerBoxCollider(false);
    const engine::NavigationFilter filter{navAgent->Type(), engine::AreaMask::Named("Humanoid")};
    const auto point = Navigation::Nearest(Position() + dir.Normalized() * force, 3, filter);
    if (!point || force <= std::abs(point->y - Position().y)) return;
    // Not over a fence: from behind it another way leads to its goal.
    const engine::NavigationPath wayBack = Navigation::Path(*point, ShuffledDestination(), filter);
    if (wayBack.IsComplete() &&
        std::abs(std::ssize(wayBack.corners) - std::ssize(navAgent->Path().corners)) <= 2)
        engine::Tween::Move(Object(), *point, 0.5f);
}

bool ZombieWalkingBase::MayBeShoved(Vec3 dir) {
    return CanPushBackV2() && !isPushBack && !isThrowUp && !IsRaidbossBossWalk() &&
           !IfPushDirTooCloseWall(dir);
}

void ZombieWalkingBase::PushBackV2(float force) {
    const Vec3 back = -Object().Forward();
    if (!MayBeShoved(back)) return;
    ZombieBase::PushBackV2(force);
    Shove(back.Flat() * force);
}

void ZombieWalkingBase::PushBackV2(Vec3 dir, float force, bool isOnPlane) {
    if (!MayBeShoved(dir)) return;
    ZombieBase::PushBackV2(dir, force, isOnPlane);
    Shove((isOnPlane ? dir.Flat() : dir).Normalized() * force);
}

void ZombieWalkingBase::Shove(Vec3 impulse) {
    if (!isPushBack) return;
    PauseNavigation();
    if (!rigZb) return;
    rigZb->SetKinematic(false);
    rigZb->ApplyForce(impulse, engine::ForceMode::Impulse);
}

bool ZombieWalkingBase::IfPushDirTooCloseWall(Vec3 dir) const {
    return DUtil::WallBlockDir(Position() + Vec3::Up(), dir, 2 * LossyRadius);
}

void ZombieWalkingBase::TriggerBoxCollider(bool isOn) { boxCollider->SetTrigger(isOn); }

void ZombieWalkingBase::StopPushBack() {
    ZombieBase::StopPushBack();
    PutExplorerOnBody();
    if (GetCurrentState() == ZombieState::Move) ResumeNavigation();
    if (rigZb) rigZb->SetKinematic(true);
    TriggerBoxCollider(true);
}

void ZombieWalkingBase::ResetAfterPushing() {
    ZombieBase::ResetAfterPushing();
    stopDelay = kNoStopDelay;
    justjumped = false;
    if (!navAgent) return;
    navAgent->SetEnabled(true);
    PutExplorerOnBody();
    navAgent->SetStopped(false);
    isNavMoving = true;
}

void ZombieWalkingBase::ThrowUp(float force) {
    if (CCImmune() || isPushBack || isThrowUp || isAffectZeroGravity || IsRaidbossBossWalk() ||
        IsZombieActivatedParasite())
        return;
    ZombieBase::ThrowUp(force);
    TriggerBoxCollider(false);
    if (!rigZb) return;
    rigZb->SetKinematic(false);
    rigZb->SetGravity(true);
    rigZb->ApplyForce(Vec3::Up() * 7, engine::ForceMode::VelocityChange);
}

void ZombieWalkingBase::StopThrowUp() {
    ZombieBase::StopThrowUp();
    PutExplorerOnBody();
    TriggerBoxCollider(true);
    if (!rigZb) return;
    rigZb->SetKinematic(true);
    rigZb->SetGravity(false);
}

// ---- Fear

bool ZombieWalkingBase::SetFear(float fearTime) {
    const std::optional<Vec3> refuge =
        HasActiveAgent() && navAgent->IsOnMesh() ? GetPointFear() : std::nullopt;
    if (!refuge) return false;
    countFear = Time::Now() + fearTime;
    if (!std::exchange(isFear, true)) cacheDes = navAgent->Destination();
    navAgent->SetDestination(*refuge);
    return true;
}

std::optional<Vec3> ZombieWalkingBase::GetPointFear() const {
    const auto times = static_cast<float>(Random::Range(1, 3));
    const auto angle = static_cast<float>(Random::Range(-90, 90));
    const Vec3 away = explorer->Position() - GameHub::instance()->player->Position().Flat();
    return Navigation::Nearest(explorer->Position() + engine::Rotation::Euler(0, angle, 0) * away * times,
                               10);
}

void ZombieWalkingBase::CheckFearMove() {
    if (!isFear || countFear >= Time::Now()) return;
    isFear = false;
    CheckResetNavPos();
    navAgent->SetDestination(cacheDes);
}

// ---- Lying as a ragdoll, and getting up

void ZombieWalkingBase::LieDown() {
    IEStandUp.Stop();
    stateManager->LieDown();
    StopNavigation();
    stateManager->currentState = ZombieState::LieDown;
    fallDownPos = shouldUpdateFallPos ? explorer->Position() : Vec3{};
    isInRagdoll = isPreparingForStandingUp = true;
    if (!myRagdollEff) myRagdollEff.emplace();
    StandUp();
}

void ZombieWalkingBase::StandUp() {
    stateManager->StandUp();
    IEStandUp.Stop();
    IEStandUp = StartRoutine(StandUpAction());
}

engine::Routine<> ZombieWalkingBase::StandUpAction() {
    constexpr float kShortestFall = 0.5f, kLongestFall = 4, kFade = 0.4f;  // seconds
    const float fellAt = Time::Now();
    co_await engine::Seconds(std::max(timeWaitToStandUp, kShortestFall));
    while (myRagdoll && myRagdoll->IsMoving() && Time::Now() < fellAt + kLongestFall)
        co_await engine::NextFrame();
    isPreparingForStandingUp = true;
    RemoveRagdoll(false);
    if (isDeadAlready) co_return;
    co_await engine::Seconds(randomTimeStandUp);

    fallDownPos = {};
    MoveBelowRootBone();
    const engine::Ref<engine::ClipPlayer> clips = animManager->animation;
    clips->SetEnabled(true);
    clips->Stop();
    clips->Add(engine::Clip::Holding(Object(), *bipTransform, 0.5f), "LieDown").wrap = engine::WrapMode::Hold;
    clips->Play("LieDown");
    if (isFallDownHole) co_return;

    const bool isOnItsBack = bodyPart->Object().Forward().y > 0;
    Equipment* const parasite = hasParasite() && curAppearType != AnimAppearType::FallDown_Ragdoll
                                    ? zombieEquipment->Parasite()
                                    : nullptr;
    if (parasite) {
        UnfreezeZombie("stun");
        SetAnimationSpeed(1);
        parasite->PlayParasiteActivateAnimation(isOnItsBack ? 2 : 1);
    }
    const std::string name = parasite ? (isOnItsBack ? "StandUpParasite2" : "StandUpParasite1")
                                      : (isOnItsBack ? "StandUp1" : "StandUp2");
    clips->CrossFade(name, kFade);
    const engine::ClipPlayer::Track* rising = clips->Find(name);
    co_await engine::Seconds(rising ? rising->clip->Length() : kFade);

    if (parasite && hasParasite()) {
        zombieEquipment->ActivatedParasite();
        ResetHP();
    }
    isPreparingForStandingUp = isInRagdoll = isWaitingToLieDown = false;
    animManager->FadeToDefaultState(kFade);
    stateManager->UnLockAll();
    stateManager->currentState = ZombieState::Idle;
    if (shadowRenderer) shadowRenderer->SetEnabled(true);
    Idle();
}

// The bones stay where they lie.
void ZombieWalkingBase::MoveBelowRootBone() {
    const Vec3 lying = bipTransform->Position();
    const engine::Rotation turn = bipTransform->Turn();
    const std::optional<Vec3> ground = Navigation::Nearest(lying, 1);
    // Its clips begin with the head ahead on the belly, and behind on the back.
    const Vec3 toHead = (HeadPosition() - lying).Flat();
    Object().SetPlace(ground.value_or(explorer->Position()),
                      engine::Rotation::Look(bodyPart->Object().Forward().y > 0 ? -toHead : toHead));
    bipTransform->SetPlace(ground ? lying : Position(), turn);
    explorer->SetTurn(Turn());
    PutExplorerOnBody();
}

// ---- Death

void ZombieWalkingBase::DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir) {
    ZombieBase::DropPart(player, part, dir);
    PauseNavigation();
}

void ZombieWalkingBase::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength) {
    if (isDeadAlready) return;
    isFear = fearWhenIdle = false;
    ZombieBase::Dead(part, skill, strength);
}

void ZombieWalkingBase::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready) return;
    ZombieBase::Dead(part, skill, strength, skillType);
    if (!isDeadAlready) return;  // a parasite's host only falls, and gets up again
    if (explorer) explorer->SetActive(false);
    if (std::exchange(startJump, false)) SetClipSpeed(1);
}

void ZombieWalkingBase::Despawn(bool force) {
    GiveBackExplorer();
    startJump = false;
    ZombieBase::Despawn(force);
}

}  // namespace Orvale
