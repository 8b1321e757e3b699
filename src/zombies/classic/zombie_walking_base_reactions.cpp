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

// ---- Jumps at way points. In a jump down, the body follows a curve (ApplyNewJump). Over a fence or up a
// step, the clip alone moves the body.

// In spite of its name, does what the way point asks for, which can also be a climb or no jump at all.
void ZombieWalkingBase::JumpDown(engine::SceneObject& wp) {
    const auto point = wp.Get<ZombieWayPoint>();
    const WayPointAction action = point->ActionType;
    CDebug::Log("1. Reach to waypoint and jump");
    const bool doesNotJump = action > WayPointAction::StepUp;  // AttackNow or None
    if (doesNotJump) {
        curWayPoint = nullptr;
        if (action == WayPointAction::AttackNow && ZOMBIE_TYPE() == ZombieModel::Scientist)
            attackAfterAppear = true;  // the scientist stays here and throws
        stateManager->UnLockAll();
        StopNavigation();
        return Idle();
    }
    stateManager->SetLock(AnimLock::Disappear);  // in spite of its name, the lock of jumps and climbs
    stateManager->currentState = ZombieState::StepUpFenceAndJump;
    animManager->SetInteger("CurrentStatus", engine::Index(ZombieState::StepUpFenceAndJump));
    animManager->SetInteger("JumpType", engine::Index(action) + 1);  // 0 means no jump
    CDebug::Log(engine::Format("JumpDown {0}  {1}", Name(), navAgent->IsEnabled() ? "True" : "False"));
    StopNavigation();
    navAgent->SetEnabled(false);
    if (action == WayPointAction::JumNow) ApplyNewJump(*point);
}

// A jump takes as long as a free fall from its height. On nearly even ground, its length decides instead.
void ZombieWalkingBase::ApplyNewJump(const ZombieWayPoint& jumpFromPoint) {
    constexpr float kEvenGround = 1;      // metres; a lower jump counts as one on even ground
    constexpr float kSpeedOnEven = 5.5f;  // metres a second
    // If a jump takes less time than the clip of the leap, the leap gets 1 / 2.5 of the jump's time.
    constexpr float kShortJumpPerLeap = 2.5f;
    prepareJump = startJump = true;
    isNavMoving = false;
    const JumpPathInfo path = jumpFromPoint.GetJumpPathInfo();
    jumpCurve = path.jumpCurve;
    jumpDes = jumpCurve.GetPoint(1);  // 1 is the end of the curve
    currentJumpTime = 0;
    wholeJumpTime = path.distanceJumpY < kEvenGround
                        ? path.distanceJumpX / kSpeedOnEven
                        : std::sqrt(2 * path.distanceJumpY / std::abs(engine::Physics::Gravity().y));
    wholeJumpTime = std::max(wholeJumpTime, Time::PhysicsStep());
    jumpActionAnimDuration = wholeJumpTime > jumpActionAnimOriginalDuration
                                 ? jumpActionAnimOriginalDuration
                                 : wholeJumpTime / kShortJumpPerLeap;
    fallingAnimDuration = wholeJumpTime - jumpActionAnimDuration;
    ActiveShadow(false);
}

void ZombieWalkingBase::SetClipSpeed(float speed) {
    if (stateManager)
        stateManager->SetAnimationSpeed(speed);
    else
        GetAnimator()->SetSpeed(speed);
}

void ZombieWalkingBase::UpdateJumpState() {
    if (!startJump) return;
    if (beingSlow) return SetClipSpeed(0);  // an enemy that is slowed down hangs still in the air
    currentJumpTime += Time::Delta();
    if (prepareJump) {
        SetClipSpeed(1);
        prepareJump = currentJumpTime <= prepareJumpOriginalDuration;
        if (!prepareJump) currentJumpTime = 0;
        return;
    }
    if (currentJumpTime > wholeJumpTime) return OnEndJump();
    SetPosition(jumpCurve.GetPoint(currentJumpTime / wholeJumpTime));
    // The clips of the leap and of the fall are stretched so that they fill the jump.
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
    ForceUpdateNewAgentPos(Position() + Object().Forward());  // the explorer starts a metre ahead
    curWayPoint = nullptr;
}

// ---- Pushes and throws

// `force` is the length of the push in metres.
void ZombieWalkingBase::PushBack(Vec3 dir, float force) {
    constexpr float kFarthestGround = 3;  // metres around the place to which the push leads
    constexpr float kSlide = 0.5f;        // seconds
    ZombieBase::PushBack(dir, force);
    // StopPushBack undoes the lines below. Nothing calls it if the base class has refused the push.
    if (!isPushBack || !navAgent) return;
    PauseNavigation();
    TriggerBoxCollider(false);
    const engine::NavigationFilter filter{navAgent->Type(), engine::AreaMask::Named("Humanoid")};
    const auto point = Navigation::Nearest(Position() + dir.Normalized() * force, kFarthestGround, filter);
    // The enemy doesn't slide if the place is higher or lower than the push is long.
    if (!point || force <= std::abs(point->y - Position().y)) return;
    // The push must not take the enemy over a fence. From behind a fence, his way to the player would have
    // more or fewer corners. A difference of two is allowed.
    const engine::NavigationPath wayBack = Navigation::Path(*point, ShuffledDestination(), filter);
    const auto countOfCorners = std::ssize(navAgent->Path().corners);
    if (wayBack.IsComplete() && std::abs(std::ssize(wayBack.corners) - countOfCorners) <= 2)
        engine::Tween::Move(Object(), *point, kSlide);
}

// IsRaidbossBossWalk stands for two bosses of the squad raid whom nothing pushes.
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
    if (!isPushBack) return;  // the base class has refused the push
    PauseNavigation();
    if (!rigZb) return;
    rigZb->SetKinematic(false);
    rigZb->ApplyForce(impulse, engine::ForceMode::Impulse);
}

bool ZombieWalkingBase::IfPushDirTooCloseWall(Vec3 dir) const {
    // A metre above the feet, the way must be free for the width of the body.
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

// Every enemy flies equally high, because `force` is ignored. Skills can neither hold nor move an enemy who
// is CCImmune.
void ZombieWalkingBase::ThrowUp(float force) {
    constexpr float kStartSpeed = 7;  // metres a second
    if (CCImmune() || isPushBack || isThrowUp || isAffectZeroGravity || IsRaidbossBossWalk() ||
        IsZombieActivatedParasite())
        return;
    ZombieBase::ThrowUp(force);
    TriggerBoxCollider(false);
    if (!rigZb) return;
    rigZb->SetKinematic(false);
    rigZb->SetGravity(true);
    rigZb->ApplyForce(Vec3::Up() * kStartSpeed, engine::ForceMode::VelocityChange);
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
    if (!isFear) cacheDes = navAgent->Destination();
    isFear = true;
    navAgent->SetDestination(*refuge);
    return true;
}

// The enemy flees once or twice as far as he is away from the player now, in any direction but towards him.
std::optional<Vec3> ZombieWalkingBase::GetPointFear() const {
    constexpr float kFarthestGround = 10;  // metres around the random place
    const auto times = static_cast<float>(Random::Range(1, 3));
    const auto angle = static_cast<float>(Random::Range(-90, 90));
    const Vec3 fromPlayer = explorer->Position() - GameHub::instance()->player->Position().Flat();
    return Navigation::Nearest(
        explorer->Position() + engine::Rotation::Euler(0, angle, 0) * fromPlayer * times, kFarthestGround);
}

void ZombieWalkingBase::CheckFearMove() {
    if (!isFear || countFear >= Time::Now()) return;
    isFear = false;
    CheckResetNavPos();
    navAgent->SetDestination(cacheDes);
}

// ---- Lying as a ragdoll, and getting up

// Only two kinds of enemies lie down and stand up again: hosts of a parasite, and enemies who enter as a
// ragdoll. LieDown calls StandUp at once, because StandUpAction waits until the ragdoll lies still.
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

// The ragdoll comes to rest, a clip holds its last pose for a moment, and from there another clip lets the
// enemy stand up. If he has a parasite, it wakes up now, and when he stands he has all his health back.
engine::Routine<> ZombieWalkingBase::StandUpAction() {
    constexpr float kShortestFall = 0.5f, kLongestFall = 4, kFade = 0.4f;  // seconds
    const float fellAt = Time::Now();
    co_await engine::Seconds(std::max(timeWaitToStandUp, kShortestFall));
    while (myRagdoll && myRagdoll->IsMoving() && Time::Now() < fellAt + kLongestFall)
        co_await engine::NextFrame();
    isPreparingForStandingUp = true;
    RemoveRagdoll(/*EnableAnim=*/false);
    if (isDeadAlready) co_return;
    co_await engine::Seconds(randomTimeStandUp);

    fallDownPos = {};
    MoveBelowRootBone();
    const engine::Ref<engine::ClipPlayer> clips = animManager->animation;
    clips->SetEnabled(true);
    clips->Stop();
    const auto lastPose = engine::Clip::Holding(Object(), *bipTransform, /*seconds=*/0.5f);
    clips->Add(lastPose, "LieDown").wrap = engine::WrapMode::Hold;
    clips->Play("LieDown");
    if (isFallDownHole) co_return;  // the enemy lies in a hole, and dies there

    const bool isOnItsBack = bodyPart->Object().Forward().y > 0;
    // An entrance as a ragdoll wakes no parasite.
    Equipment* const parasite = hasParasite() && curAppearType != AnimAppearType::FallDown_Ragdoll
                                    ? zombieEquipment->Parasite()
                                    : nullptr;
    if (parasite) {
        UnfreezeZombie("stun");
        SetAnimationSpeed(1);
        parasite->PlayParasiteActivateAnimation(isOnItsBack ? 2 : 1);
    }
    std::string name = isOnItsBack ? "StandUp1" : "StandUp2";
    // There are no clips of these names at present, so the host of a parasite gets up without one.
    if (parasite) name = isOnItsBack ? "StandUpParasite2" : "StandUpParasite1";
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

// Moves the object to the place where its ragdoll lies. The bones themselves stay where they are.
void ZombieWalkingBase::MoveBelowRootBone() {
    const Vec3 lying = bipTransform->Position();
    const engine::Rotation turn = bipTransform->Turn();
    const std::optional<Vec3> ground = Navigation::Nearest(lying, 1);
    // The object must face as the clips for standing up begin: an enemy on his belly lies with the head
    // forwards, and one on his back with the feet forwards.
    const Vec3 toHead = (HeadPosition() - lying).Flat();
    const bool isOnItsBack = bodyPart->Object().Forward().y > 0;
    Object().SetPlace(ground.value_or(explorer->Position()),
                      engine::Rotation::Look(isOnItsBack ? -toHead : toHead));
    bipTransform->SetPlace(ground ? lying : Position(), turn);
    explorer->SetTurn(Turn());
    PutExplorerOnBody();
}

// ---- Death. The overload of Dead without a Skill_Type also counts the kill for the combo. Then it calls the
// other overload.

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
    if (!isDeadAlready) return;  // an enemy with a sleeping parasite only falls, and gets up again
    if (explorer) explorer->SetActive(false);
    if (startJump) SetClipSpeed(1);
    startJump = false;
}

void ZombieWalkingBase::Despawn(bool force) {
    GiveBackExplorer();
    startJump = false;
    ZombieBase::Despawn(force);
}

}  // namespace Orvale
