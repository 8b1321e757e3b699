#include "zombies/bosses/sailor/zombie_sailor2022.h"

#include <algorithm>
#include <cmath>

#include "core/is_one_of.h"
#include "core/pace.h"
#include "effects/dissolving.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/d_system.h"
#include "game/helpers/utils.h"
#include "guns/gun_controller.h"
#include "player/camera_anim.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "zombies/body/zombie_utils.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(ZombieSailor2022, _apearJumpHeight, _apearBackDistance, _jumpPointFrontOfPlayerDistance,
         _jumpToPlayerHeight, _jumpToPlayerDelay, _jumpToPlayerDur, _jumpBackDelay, _rotateTime, _delayRotate,
         camAnimSpeed, camTargetPosZ, camTargetFov, _baseStoneHp, _jumpCurve, _jumpBackCurve, _rFist, _lFist,
         _anchorRoot, anchorBody, _baseBigStone, barrels, OnBackToIdle, StartSwing, ActiveArchon,
         ThrowPrepareStone, DoCamDir, DoBigShakeCam, DoShakeCam, DoStompFx, DoLandingFx, UpdateCameraAnim,
         CheckActiveFov, DoDead)

// He strikes with the anchor in the actions named Ranged, and with his fists in those named Melee. The part
// Shield is the anchor.
const std::vector<ZombieSailor2022::Blow>& ZombieSailor2022::Blows() {
    using enum ActionState;
    constexpr ZombiePart kLeft = ZombiePart::LeftArmBelow, kRight = ZombiePart::RightArmBelow;
    static const std::vector<Blow> kBlows{
        {.action = AttackRangedFront, .parts = {ZombiePart::Shield}, .hasTrail = true, .landsByItself = true},
        {.action = AttackRangedLeft, .parts = {kLeft}, .hasTrail = true},
        {.action = AttackRangedRight, .parts = {ZombiePart::RightLegBelow}, .hasTrail = true},
        {.action = AttackRangedTopdown,
         .parts = {kLeft},
         .hasTrail = true,
         .landsByItself = true,
         .delay = 0.75f},
        {.action = AttackMeleeTopdown, .parts = {}},
        {.action = AttackMeleeLeft, .parts = {kLeft}, .hasTrail = true, .landsByItself = true},
        {.action = AttackMeleeRight, .parts = {kRight}, .landsByItself = true},
        {.action = AttackMeleeFront, .parts = {kRight, kLeft}},
        {.action = AttackMeleeFrontLeft, .parts = {kLeft}},
        {.action = AttackMeleeFrontRight, .parts = {kRight}},
        {.action = AttackMeleeFrontAdvanced, .parts = {kRight, kLeft}},
    };
    return kBlows;
}

const ZombieSailor2022::Blow* ZombieSailor2022::BlowOf(Action action) {
    const auto found =
        std::ranges::find_if(Blows(), [action](const Blow& blow) { return action == blow.action; });
    return found == Blows().end() ? nullptr : &*found;
}

// ---- From his entrance to his end

void ZombieSailor2022::InitStateMachine() {
    using enum ActionState;
    for (const Blow& blow : Blows())
        _sm->RegisterState(blow.action, [this, &blow](StateMachine& machine, Phase phase) {
            StateAttack(blow, machine, phase);
        });
    for (const ActionState entrance : {Appear, AppearWithAnchor})
        _sm->RegisterState(entrance, this, &ZombieSailor2022::StateAppear);
    for (const ActionState turn : {TurnLeft, TurnRight})
        _sm->RegisterState(turn, this, &ZombieSailor2022::StateTurn);
    _sm->RegisterState(Stun, this, &ZombieSailor2022::StateStun);
    _sm->RegisterState(JumpToPlayer, this, &ZombieSailor2022::StateJumpToPlayer);
    _sm->RegisterState(JumpBack, this, &ZombieSailor2022::StateJumpBack);
    _sm->RegisterState(JumpPoint, this, &ZombieSailor2022::StateJumpPoint);
    _sm->RegisterState(Swing, this, &ZombieSailor2022::StateSwing);
    _sm->RegisterState(Arming, this, &ZombieSailor2022::StateArming);
    _sm->RegisterState(AtackRangedThrowBarrel, this, &ZombieSailor2022::StateThrowBarrel);
}

void ZombieSailor2022::BeginFight() {
    ownFight._jumpTween.Kill();
    ownFight._anchorFades.Kill();
    ownFight = {};
    barrels.HideAll();
    Trigger(ListHas("Appear") ? ActionState::Appear : ActionState::AppearWithAnchor);
    barrels.SetThing(ThrownIn(ActionState::AtackRangedThrowBarrel, _baseBigStone));
    ActiveAnchor(ownFight._anchorIsActive, /*seconds=*/0);  // AppearWithAnchor has set `_anchorIsActive`
    anchorBody->SetEnabled(false);
}

void ZombieSailor2022::SetSlowMotion(float speed) {
    ZombieBossBase::SetSlowMotion(speed);
    barrels.SlowMotion(speed);
}

void ZombieSailor2022::ResumeSlowMotion() {
    ZombieBossBase::ResumeSlowMotion();
    barrels.SlowMotion(1);
}

// When something freezes him or slows him down a lot, he hangs in the air in the middle of a leap.
void ZombieSailor2022::OnSpeed() {
    constexpr float kSlowestLeap = 0.5f;  // a part of his usual speed
    ZombieBossBase::OnSpeed();
    ownFight._jumpTween.Pause(_animSpeed < kSlowestLeap);
}

void ZombieSailor2022::OnDeadHandler() {
    HideEffect("AnchorTrail");
    ownFight._jumpTween.Kill();
    // Trigger would do nothing, because he already counts as dead.
    Signal(ActionState::Dead);
    _sm->SwitchState(ActionState::Dead);
    Say("Dead");
    Say("Dead2", /*delay=*/0.75f);
    MyDoDead();
}

// ---- His states

// Most actions only set the number "State" of his animator. These six have a trigger each.
void ZombieSailor2022::Signal(Action action) {
    using enum ActionState;
    for (const ActionState each : {RoarAppear, BeHit, Stun, Dead, TurnLeft, TurnRight})
        if (action == each) return animator->SetTrigger(each == RoarAppear ? "Roar" : engine::ToText(each));
    ZombieBossBase::Signal(action);
}

// GetActionConfig is called for its side effect. When it reads the row of an action for the first time, it
// also sets the pause that follows his actions. So each action is followed by its own pause at first. Once he
// has done all of them, the pause stays as the last new row has set it. Other bosses set it after every
// action.
void ZombieSailor2022::OnStateChange() {
    using enum ActionState;
    if (Is(AppearWithAnchor) || Is(Swing) || Is(Arming)) ownFight._anchorIsActive = true;
    if (!Is(kIdle) && !Is(kNone)) GetActionConfig(Current());
}

bool ZombieSailor2022::IsMustDo(Action action) const {
    using enum ActionState;
    return action == JumpToPlayer || action == JumpBack || action == JumpPoint;
}

void ZombieSailor2022::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) HideEffect("AnchorTrail");
    ZombieBossBase::StateIdle(machine, phase);
}

// ---- His entrance: he leaps into the fight

void ZombieSailor2022::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Update && Plays("Idle")) return Trigger(ActionState::Idle);
    if (phase == Phase::Exit) return EndEntrance();
    if (phase != Phase::Enter) return;
    const ObjectRef place = AppearPos();
    ownFight._appearPosition = place->Position();
    ownFight._jumpPoints = VAzaveziru::Utils::GetChildrenRecursive(place.Get());
    const Vec3 away = (ownFight._appearPosition - GetTargetPosition()).Flat().Normalized();
    SetPosition(ownFight._appearPosition + away * _apearBackDistance);
    SetTurn(Rotation::Look(-away));
    Say("Appear");
    Leap(ownFight._appearPosition, _apearJumpHeight, _jumpBackCurve, /*seconds=*/1, /*delay=*/0, [this] {
        const float roarsAfter = ownFight._anchorIsActive ? 1.5f : 0.5f;  // seconds
        Say(ownFight._anchorIsActive ? "Attack_Anchor" : "Jump");
        Say("Roar", roarsAfter);
        DoStompFx();
    });
}

// ---- Turns

bool ZombieSailor2022::CheckAndTriggerTurnIfNeed(Vec3 point, Action action) {
    constexpr float kTolerance = 5;  // degrees
    ownFight._targetLookPoint = point;
    const float angle = SignedAngle(Object().Forward(), (point - Position()).Flat(), Vec3::Up());
    if (std::abs(angle) <= kTolerance) return false;
    fight.postponed = action;
    animator->SetInt("State", 0);  // a turn has a trigger, and the old number would begin the action at once
    Trigger(angle < 0 ? ActionState::TurnLeft : ActionState::TurnRight);
    return true;
}

void ZombieSailor2022::StateTurn(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._targetTurn = (ownFight._targetLookPoint - Position()).Flat();
        ownFight._timer = 0;
    }
    if (phase != Phase::Update) return;
    ownFight._timer += machine.deltaTime();
    if (ownFight._timer <= _delayRotate) return;
    // In each frame he turns this part of the rest of the way, so he turns faster and faster.
    const float share = ownFight._timer < _rotateTime ? (ownFight._timer - _delayRotate) / _rotateTime : 1;
    SetTurn(Rotation::Look(Lerp(Object().Forward(), ownFight._targetTurn.Normalized(), share)));
}

// ---- Blows

// The player can break a blow that has weak points: the Sailor slows down before it, and they are open.
void ZombieSailor2022::StateAttack(const Blow& blow, StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        if (blow.hasTrail) ShowEffect("AnchorTrail");
        fight.lastAttack = blow.action;
        if (CheckAndTriggerTurnIfNeed(GetTargetPosition(), blow.action)) return;
        if (!blow.parts.empty()) Say("Charging");
    }
    if (blow.parts.empty()) return;
    constexpr float kShortestDelay = 0.01f;  // seconds
    ChargingWindow::Course course = charging;
    course.delay = std::max(course.delay + blow.delay, kShortestDelay);
    const BossActionRecord* const record = GetActionConfig(blow.action);
    if (record && record->SlowMotionTime > 0) course.hold = record->SlowMotionTime;
    ChargingSkill(machine, phase, course);
    anchorBody->SetEnabled(IsOpenPart(ZombiePart::Shield));
}

void ZombieSailor2022::OnChargeOpens() {
    const Blow* const blow = BlowOf(Current());
    const BossActionRecord* const record = GetActionConfig(Current());
    if (blow && record)
        OpenWeakPoints(record->WeakpointHp * DSystem::instance()->GetBossWeapointHpRate(), blow->parts,
                       ScaleWeakpoint());
}

void ZombieSailor2022::OnChargePassed() {
    const Blow* const blow = BlowOf(Current());
    if (blow && blow->landsByItself) AttackDone();
}

// The clip of a sweep calls MiniAttackDone three times. Each time, `isWhole` is false, and a third of the
// damage is done.
void ZombieSailor2022::OnBlow(bool isWhole) {
    using enum ActionState;
    const double hurt = std::trunc(GetDmgByAction(fight.lastAttack));
    if (!HurtTarget(isWhole ? hurt : hurt / 3)) return;
    const ActionState attack = LastAttack();
    using Reel = CameraAnim::PosCamAnim;
    const auto reel = [](Reel clip) { DSystem::instance()->player->cameraAnim->PlayCamAnim(clip); };
    if (IsOneOf(attack, {AttackRangedLeft, AttackMeleeLeft, AttackMeleeFrontLeft}))
        reel(Reel::Left);
    else if (IsOneOf(attack, {AttackRangedRight, AttackMeleeRight, AttackMeleeFrontRight}))
        reel(Reel::Right);
    else if (IsOneOf(attack, {AttackRangedFront, AttackRangedTopdown, AttackMeleeTopdown}))
        reel(Reel::Center);

    const bool isSweep = attack == AttackRangedLeft || attack == AttackRangedRight;
    const bool isThrust = attack == AttackRangedFront || attack == AttackRangedTopdown;
    if (isWhole && !isSweep && !isThrust) Say("Attack_Hand");
    const bool isHitByAnchor = isWhole ? isThrust : isSweep;
    if (isHitByAnchor) Say("Attack_Anchor");
}

// The base class also calls this when his armour breaks. Outside of a charging window, that doesn't stun him.
void ZombieSailor2022::OnBreakWeakPoint() {
    if (!fight.window.IsOpen()) return;
    Say(Is(ActionState::AttackRangedFront) ? "Attack_Anchor" : "Appear");
    CutCharge();
    ownFight._jumpTween.Kill();
    Trigger(ActionState::Stun);
    barrels.Crush();
}

void ZombieSailor2022::StateStun(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) HideEffect("AnchorTrail");
}

// ---- Leaps

void ZombieSailor2022::Leap(Vec3 target, float height, const engine::Curve& curve, float seconds, float delay,
                            std::function<void()> landed) {
    ActiveShadow(false);
    ownFight._jumpTween = ZombieUtils::JumpToPoint(Object(), target, height, curve, seconds, delay);
    ownFight._jumpTween.OnEnd([this, landed = std::move(landed)] {
        DoBigShakeCam();
        landed();
    });
}

Vec3 ZombieSailor2022::FrontPointOfPlayer() {
    constexpr float kSearchDepth = 35;  // metres below the point in which there may be ground
    const Vec3 player = GetTargetPosition();
    const Vec3 point = player + (Position() - player).Normalized() * _jumpPointFrontOfPlayerDistance;
    const auto ground =
        engine::Physics::Raycast(point, -Vec3::Up(), kSearchDepth, engine::LayerMask::Of(DLayer::Ground));
    return ground ? ground->point : point;
}

void ZombieSailor2022::StateJumpToPlayer(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    ShowEffect("AnchorTrail");
    if (CheckAndTriggerTurnIfNeed(GetTargetPosition(), ActionState::JumpToPlayer)) return;
    Leap(FrontPointOfPlayer(), _jumpToPlayerHeight, _jumpCurve, _jumpToPlayerDur, _jumpToPlayerDelay,
         [this] { Say("Jump"); });
}

void ZombieSailor2022::StateJumpBack(StateMachine&, Phase phase) {
    constexpr float kIsThere = 1;  // metres
    if (phase != Phase::Enter) return;
    ownFight._jumpIndex = 0;
    if (Distance(Position(), ownFight._appearPosition) <= kIsThere) return OnBackToIdle();
    Say("Appear");
    Leap(ownFight._appearPosition, _apearJumpHeight, _jumpBackCurve, _jumpToPlayerDur, _jumpBackDelay,
         [this] {
             Say("Jump");
             DoLandingFx();
         });
}

Vec3 ZombieSailor2022::NextJumpPoint() {
    ownFight._jumpIndex = (ownFight._jumpIndex + 1) % ownFight._jumpPoints.size();
    return ownFight._jumpPoints[ownFight._jumpIndex]->Position();
}

// If he has to turn, his action begins twice: before the turn and after it. He chooses the point only once.
bool ZombieSailor2022::TurnsToJumpPoint(Action action) {
    const bool isChosen = std::exchange(ownFight._getJumpPoint, true);
    if (!isChosen) ownFight._targetLookPoint = NextJumpPoint();
    if (CheckAndTriggerTurnIfNeed(ownFight._targetLookPoint, action)) return true;
    ownFight._getJumpPoint = false;
    return false;
}

void ZombieSailor2022::StateJumpPoint(StateMachine&, Phase phase) {
    constexpr float kHeight = 10;                      // metres
    constexpr float kLeapTime = 0.75f, kDelay = 0.4f;  // seconds
    if (phase != Phase::Enter || TurnsToJumpPoint(ActionState::JumpPoint)) return;
    Leap(ownFight._targetLookPoint, kHeight, _jumpBackCurve, kLeapTime, kDelay, [this] {
        Say("Jump");
        DoLandingFx();
    });
}

// ---- His anchor

void ZombieSailor2022::ActiveAnchor(bool isActive, float seconds) {
    const bool isThere = isActive && ownFight._anchorIsActive;
    if (isThere) _anchorRoot->SetActive(true);
    for (const ObjectRef& part : {_anchorRoot, Find("Seams/Shield")})
        Dissolve(*part, isThere ? 0 : 1, seconds);
    ownFight._anchorFades.Kill();
    ownFight._anchorFades =
        engine::Tween::Wait(*this, seconds).OnEnd([this, isThere] { _anchorRoot->SetActive(isThere); });
}

// He swings on his anchor to the next jump point. This doesn't hurt the player.
void ZombieSailor2022::StateSwing(StateMachine&, Phase phase) {
    if (phase == Phase::Enter && !TurnsToJumpPoint(ActionState::Swing)) Say("Attack_Anchor");
}

void ZombieSailor2022::StartSwing() {
    constexpr float kSwingTime = 0.66f;  // seconds
    ActiveShadow(false);
    ownFight._jumpTween = engine::Tween::Move(Object(), ownFight._targetLookPoint, kSwingTime);
}

// He draws his anchor. The clip makes it appear.
void ZombieSailor2022::StateArming(StateMachine&, Phase phase) {
    if (phase == Phase::Enter && !CheckAndTriggerTurnIfNeed(GetTargetPosition(), ActionState::Arming))
        Say("Attack_Anchor", /*delay=*/1);
}

// ---- Barrels

// He needs the hand of the anchor for the barrel, so the anchor disappears until he has thrown.
void ZombieSailor2022::StateThrowBarrel(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) return ActiveAnchor(true);
    if (phase != Phase::Enter) return;
    ActiveAnchor(false);
    fight.lastAttack = ActionState::AtackRangedThrowBarrel;
    if (CheckAndTriggerTurnIfNeed(GetTargetPosition(), ActionState::AtackRangedThrowBarrel)) return;
    Say("Charging", /*delay=*/1);
    Say("Attack_Barrel", /*delay=*/3);
}

void ZombieSailor2022::ThrowPrepareStone() {
    const BossActionRecord* const record = GetActionConfig(ActionState::AtackRangedThrowBarrel);
    OBThrowByZombie& barrel = barrels.TakeMore(
        *this, record ? record->WeakpointHp * DSystem::instance()->GetBossWeapointHpRate() : _baseStoneHp);
    barrel.SetDestroyFx(std::string(BARREL_EXPLODE_STR));
    if (barrel.OnDead.HasHandlers()) return;  // the barrel has been thrown before
    barrel.OnDead.Add([this](OBThrowByZombie&) { StopSound("Flying", /*fadeDuration=*/0); });
}

void ZombieSailor2022::ThrowDone() {
    constexpr float kScatter = 1.3f;  // metres around his hand in which a barrel may start
    for (const auto& barrel : barrels.LetGo()) {
        barrel->damage = GetDmgByAction(ActionState::AtackRangedThrowBarrel);
        const Vec3 from = barrel->Position() + engine::Random::InsideUnitSphere() * kScatter;
        barrel->ZombieThrow(targetPlayer(), from, GetTargetPosition(), {.showUI = true});
        Say("Flying");
    }
}

// ---- What the player sees and feels

void ZombieSailor2022::PlayOnGround(const std::string& effect, Vec3 place) {
    EffectNamed(effect)->SetPlace(place, {});
    ShowEffect(effect);
}

void ZombieSailor2022::DoCamDir(CamDir side) {
    using enum CameraAnim::PosCamAnim;
    constexpr CameraAnim::PosCamAnim kByCamDir[] = {Left, Right, Stand, Stand, BossLeft, BossRight};
    DSystem::instance()->player->cameraAnim->PlayCamAnim(kByCamDir[static_cast<std::size_t>(side)]);
}

void ZombieSailor2022::DoBigShakeCam() {
    DSystem::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::GrenadesExplosion);
}

void ZombieSailor2022::DoShakeCam(int hand) {
    DSystem::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::Center);
    constexpr float kAboveFist = 0.2f;  // metres
    if (hand != 0 && hand != 1) return DoStompFx();
    PlayOnGround("Stomp", (hand == 1 ? _rFist : _lFist)->Position() + Vec3::Up() * kAboveFist);
}

void ZombieSailor2022::UpdateCameraAnim(int direction) {
    constexpr float kStep = 0.02f;  // the part of the remaining way that the view goes in 1/60 second
    const PlayerRef& player = DSystem::instance()->player;
    ownFight.camFovShiftValue = engine::Clamp01(
        ownFight.camFovShiftValue + engine::Time::Delta() * static_cast<float>(direction) * camAnimSpeed);
    CameraController& camera = *player->gun->CameraController;
    Vec3 place = camera.DefaultCameraLocalPos();
    place.z = camTargetPosZ;
    camera.UpdateFovShift(ownFight.camFovShiftValue, camTargetFov, place, ShareOfFrame(kStep));
}

void ZombieSailor2022::CheckActiveFov(int phase) {
    if (phase != 0) return;
    const CameraStroke zoom{.by = 30, .seconds = 5, .hold = 5, .back = 3};     // degrees
    const CameraStroke forward{.by = 10, .seconds = 5, .hold = 5, .back = 3},  // metres
        up{.by = 1.5f, .seconds = 5, .hold = 5, .back = 3};
    push.Begin(zoom, forward, up);
}

}  // namespace Orvale
