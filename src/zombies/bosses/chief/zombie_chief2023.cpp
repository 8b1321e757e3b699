#include "zombies/bosses/chief/zombie_chief2023.h"

#include <algorithm>
#include <cmath>

#include "battle/level/zombie_destination_limit.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/gear/protector.h"

namespace Orvale {

using engine::Rotation, engine::Tween, engine::Vec3;

DESCRIBE(ZombieChief2023, _walkSpeed, _walkToBatonSpeed, _weakPointDistance, _batonDropDistance, batonHop,
         _shieldOnHand, _shieldOnBack, _baton, _batonLightRoot, thrownBaton, batonMesh, _batonLightQueue,
         _batonLightDelay, DropBaton, PickBaton, StorageEnergy, SetElectricBaton)

namespace {
using ChiefAction = ZombieChief2023::ActionState;
}

// Action, moment of the blow in the clip, length of the clip, dropsBaton, isAdvanced.
const ZombieChief2023::Blow ZombieChief2023::kAttacks[] = {
    {ChiefAction::MeleeAttackLeft, 0.25f, 1.167f},
    {ChiefAction::MeleeAttackRight, 0.25f, 1.167f},
    {ChiefAction::MeleeAttackLeftDropBaton, 0.25f, 1.167f, true},
    {ChiefAction::MeleeAttackRightDropBaton, 0.25f, 1.167f, true},
    {ChiefAction::MeleeAttackLeftAdvanced, 0.3f, 2.167f, false, true},
    {ChiefAction::MeleeAttackRightAdvanced, 0.3f, 2.167f, false, true},
    {ChiefAction::RangedAttack, 1, 0.967f},
};

const ZombieChief2023::Blow* ZombieChief2023::BlowOf(Action action) {
    const auto found =
        std::ranges::find_if(kAttacks, [action](const Blow& blow) { return action == blow.action; });
    return found == std::end(kAttacks) ? nullptr : &*found;
}

bool ZombieChief2023::IsWeakPointWalk(Action action) {
    using enum ActionState;
    return action == HeadWeakPoint || action == BellyWeakPoint || action == KneeWeakPoint;
}

bool ZombieChief2023::IsShielded(Action action) {
    const Blow* const blow = BlowOf(action);
    return action == ActionState::ShieldUp || (blow && blow->isAdvanced);
}

// ---- A life

void ZombieChief2023::InitStateMachine() {
    using enum ActionState;
    for (const Blow& blow : kAttacks)
        _sm->RegisterState(blow.action, [this, &blow](StateMachine& machine, Phase phase) {
            StateAttack(blow, machine, phase);
        });
    for (const ActionState entrance : {Appear, AppearWithShield})
        _sm->RegisterState(entrance, this, &ZombieChief2023::StateAppear);
    for (const ActionState walk : {HeadWeakPoint, BellyWeakPoint, KneeWeakPoint})
        _sm->RegisterState(walk, this, &ZombieChief2023::StateWeakPointWalk);
    _sm->RegisterState(ActionState::Move, this, &ZombieChief2023::StateMove);
    _sm->RegisterState(ShieldUp, this, &ZombieChief2023::StateShieldUp);
    _sm->RegisterState(Stun, this, &ZombieChief2023::StateStun);
    _sm->RegisterState(MoveToBaton, this, &ZombieChief2023::StateMoveToBaton);
    _sm->RegisterState(PickUpBaton, this, &ZombieChief2023::StatePickUpBaton);
}

void ZombieChief2023::BeginFight() {
    ownFight._moveAnimTween.Kill();
    ownFight = {};
    CancelLighting();
    PickBaton();
    SetPosition(zombieStartPos);
    SetTurn(Rotation::Look((GetTargetPosition() - Position()).Flat()));
    _batonLightRoot->SetActive(ListHas("RangedAttack"));
    animator->SetFloat("WalkToBatonSpeed", _walkToBatonSpeed);
    Trigger(ListHas("Appear") ? ActionState::Appear : ActionState::AppearWithShield);
}

void ZombieChief2023::OnDisable() {
    ZombieBossBase::OnDisable();
    CancelLighting();
    PickBaton();
}

void ZombieChief2023::OnDestroy() {
    if (_batonClone) _batonClone->Destroy();
}

bool ZombieChief2023::isImmune() {
    using enum ActionState;
    const PlayerRef& player = GameHub::instance()->player;
    return (player && player->isDead()) || Is(Appear) || Is(AppearWithShield) || Is(RoarAppear);
}

void ZombieChief2023::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) EndEntrance();
    if (phase != Phase::Enter) return;
    Say("Appear", /*delay=*/3.5f);
    Say("Appear", /*delay=*/5.2f);
}

void ZombieChief2023::OnDeadHandler() {
    StopMove();
    CancelLighting();
    Signal(ActionState::Dead);
    _sm->SwitchState(ActionState::Dead);
    if (_batonClone) _batonClone->SetActive(false);
    MyDoDead();
    HideBody(/*delay=*/2);
    Say("Dead", /*delay=*/2);
}

// ---- His states

// Tells the animator which clip to play. There are several clips for a stun: which one depends on the action
// that the stun has interrupted.
void ZombieChief2023::Signal(Action action) {
    using enum ActionState;
    if (action == ActionState::Dead) {
        for (const char* stun : {"Stun", "StunHead", "StunBelly", "StunKnee", "StunBaton", "StunShield"})
            animator->ResetTrigger(stun);
        animator->SetTrigger("Dead");
    } else if (action == Stun) {
        const Action broken = ownFight._lastStunAction;
        const Blow* const blow = BlowOf(broken);
        // An action that has just ended may have set "Idle". The animator would leave the stun at once, and
        // its clip would never call BackToIdle.
        animator->ResetTrigger("Idle");
        animator->SetTrigger(broken == HeadWeakPoint                                          ? "StunHead"
                             : broken == BellyWeakPoint                                       ? "StunBelly"
                             : broken == KneeWeakPoint                                        ? "StunKnee"
                             : IsShielded(broken)                                             ? "StunShield"
                             : blow && broken != RangedAttack && ownFight._isTriggerDropBaton ? "StunBaton"
                                                                                              : "Stun");
    } else if (action == kIdle) {
        animator->SetTrigger("Idle");
    }
    ZombieBossBase::Signal(action);
}

// Shows his shield in his hand while he uses it, and on his back at other times.
void ZombieChief2023::OnStateChange() {
    ZombieBossBase::OnStateChange();
    const Action now = Current();
    if (IsBlow(now)) fight.lastAttack = now;
    ownFight._shieldIsActive |= IsShielded(now) || now == ActionState::AppearWithShield;
    // After an action with the shield, he also keeps it in his hand during the next state.
    const bool isInHand =
        IsShielded(now) || IsShielded(_sm->prev_state()) || IsShielded(ownFight._lastStunAction);
    const bool isAlive = now != ActionState::Dead;
    _shieldOnHand->SetActive(isAlive && isInHand);
    _shieldOnBack->SetActive(isAlive && ownFight._shieldIsActive && !isInHand);
}

void ZombieChief2023::BackToIdle() {
    StopMove();
    ZombieBossBase::BackToIdle();
}

void ZombieChief2023::StateIdle(StateMachine& machine, Phase phase) {
    ZombieBossBase::StateIdle(machine, phase);
    if (phase == Phase::Exit) ownFight._lastStunAction = kNone;
}

// If a stun interrupts one of these actions, he does it again afterwards.
bool ZombieChief2023::IsMustDo(Action action) const {
    using enum ActionState;
    return action == Stun || action == MoveToBaton || action == PickUpBaton;
}

// ---- Walking, always in a straight line

float ZombieChief2023::DistanceToPlayer() { return Distance(Position().Flat(), GetTargetPosition().Flat()); }

// If he is near enough already, he takes no step: the tween stays in place, and `arrival` is called in the
// next frame. Otherwise he would come a little nearer with each walk of his list, and finally stand in the
// player.
void ZombieChief2023::MoveToTarget(Vec3 target, float reach, std::function<void()> arrival) {
    target.y = Position().y;
    StopMove();
    const float distance = Distance(Position(), target);
    const float seconds = distance / (_walkSpeed * _walkToBatonSpeed);
    ownFight._moveAnimTween = Tween::Move(Object(), distance > reach ? target : Position(), seconds)
                                  .Ease(engine::Ease::Linear)
                                  .OnUpdate([this, target, reach, arrival = std::move(arrival)] {
                                      if (Distance(Position(), target) > reach) return;
                                      StopMove();
                                      arrival();
                                  });
}

void ZombieChief2023::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) MoveToTarget(GetTargetPosition(), kReach, [this] { BackToIdle(); });
}

void ZombieChief2023::StateWeakPointWalk(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) DeactiveWeakpoint();
    if (phase != Phase::Enter) return;
    if (NeedMoveToPlayer() && CanShowWeakPoint()) CreateWeakpoint(Current());
    MoveToTarget(GetTargetPosition(), kReach, [this] { DecideNextStateAfterReachPlayer(); });
}

void ZombieChief2023::StateShieldUp(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) DeactiveWeakpoint();
    if (phase != Phase::Enter) return;
    CreateWeakpoint(ActionState::ShieldUp);
    MoveToTarget(GetTargetPosition(), kReach, [this] { BackToIdle(); });
}

ZombieChief2023::Action ZombieChief2023::NextActionOf(bool (*isWanted)(Action)) {
    for (std::size_t i = fight.walk.StepCount(); i > 0; --i)
        if (const Action next = GetNextAction(); isWanted(next)) return next;
    return kIdle;
}

// He is too far away for a blow. So he goes on with the next walk of his list.
void ZombieChief2023::DecideNextStateIfNotReachPlayer() {
    _sm->SwitchState(kIdle);
    Trigger(NextActionOf(&IsWeakPointWalk));
}

// He is near enough for a blow. So he goes on with the next blow of his list, after a rest. StepBack lets the
// list give this blow once more when the rest is over.
void ZombieChief2023::DecideNextStateAfterReachPlayer() {
    _sm->SwitchState(kIdle);
    if (IsBlow(NextActionOf(&IsBlow))) fight.walk.StepBack();
    Trigger(kIdle);
}

// Where he will probably be after `time` seconds, for skills that aim ahead.
Vec3 ZombieChief2023::GetExtimatePositionByTime(float time) {
    constexpr float kStopsBefore = 0.75f;  // attack ranges; he stops so far from the end of his way
    if (!ownFight._moveAnimTween.IsRunning()) return Position();
    const Vec3 toEnd = ZombieDestinationLimit::Instance()->Position() - Position();
    return Position() +
           toEnd.Normalized() * std::min(moveSpeed * time, toEnd.Length() - kStopsBefore * GetAttackRange());
}

// ---- Blows that can be broken

// If he is too far away for his baton, he doesn't strike now. He puts an advanced blow off until he has come
// nearer behind his shield. Any other blow is replaced by a walk.
void ZombieChief2023::StateAttack(const Blow& blow, StateMachine& machine, Phase phase) {
    const bool isTooFar = blow.action != ActionState::RangedAttack && NeedMoveToPlayer();
    if (phase == Phase::Enter) {
        if (blow.dropsBaton) {
            ownFight._isTriggerDropBaton = true;
            ownFight._weakPointBreakBefore = false;
        }
        if (blow.isAdvanced) ShowEffect("BatonCharging");
        if (isTooFar && blow.isAdvanced) {
            fight.postponed = blow.action;  // comes after ShieldUp
            return Trigger(ActionState::ShieldUp);
        }
        if (isTooFar) return DecideNextStateIfNotReachPlayer();
        StopMove();
        CreateWeakpoint(blow.action);
    }
    if (phase == Phase::Exit || !isTooFar) ChargingSkill(machine, phase, CourseOf(blow));
}

// How he slows down before a blow, so that the player has time to break the open parts. The clip first plays
// for `delay` seconds at full speed. Then it is slowed so much that the blow lands at the end of the window.
ChargingWindow::Course ZombieChief2023::CourseOf(const Blow& blow) {
    const BossActionRecord* const record = GetActionConfig(blow.action);
    const float wantedDelay =
        record && record->SlowMotionDelay > 0 ? record->SlowMotionDelay : charging.delay;
    const float delay = std::max(wantedDelay, 0.01f);
    // How long the blow can be stopped. A longer delay also makes this time longer.
    const float window = charging.hold + delay + ChargeGrowth(blow.action);
    const float landsAt = blow.lands * blow.length;  // seconds at full speed
    // `delay` is only subtracted if it is shorter than `landsAt`, because a speed can't be negative.
    return {.delay = delay,
            .slowSpeed = (landsAt > delay ? landsAt - delay : landsAt) / window,
            .slowDown = 0,
            .hold = window,
            .speedUp = 0};
}

// `isWhole` is false for the light blows within an action. They only do damage.
void ZombieChief2023::OnBlow(bool isWhole) {
    const bool hasHurt = HurtTarget(std::trunc(GetDmgByAction(fight.lastAttack)));
    if (!hasHurt || !isWhole) return;
    const Blow& blow = *BlowOf(fight.lastAttack);
    if (blow.action != ActionState::RangedAttack) {
        Say("Attack_Baton");
        if (blow.isAdvanced) Discharge();
        return;
    }
    constexpr int kBolts = 5;
    const engine::SceneObject& player = GameHub::instance()->player->Object();
    const bool reachesPlayer =
        BossFrame::StrikeWithLightning("Effects/EF_LightingEffectBossChiefFire", kBolts,
                                       headCollider->Position(), player.Position() + player.Forward());
    if (!reachesPlayer) return;
    Discharge();
    Say("Attack_Lighting");
}

void ZombieChief2023::OnBreakWeakPoint() {
    ShortenCharge();
    protector->BreakImmediate();
    DoStun();
}

void ZombieChief2023::DoStun() {
    using enum ActionState;
    const Action interrupted = Current();
    // While he fetches his baton, nothing can stun him.
    if (interrupted == PickUpBaton || interrupted == Stun || interrupted == MoveToBaton || isDeadAlready)
        return;
    ownFight._weakPointBreakBefore = IsWeakPointWalk(interrupted);
    CutCharge();
    ownFight._isStunning = true;
    ownFight._lastStunAction = interrupted;
    CancelLighting();
    Trigger(Stun);
    SetStunned(true);
}

void ZombieChief2023::StateStun(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        StopMove();
        Say("Stun");
    } else if (phase == Phase::Exit) {
        const bool hasLostBaton = std::exchange(ownFight._isTriggerDropBaton, false);
        if (hasLostBaton) fight.walk.EnterLoop();  // the boss goes on with the first action of the loop
        ownFight._isStunning = false;
    }
}

// ---- The baton: he throws it away and fetches it

void ZombieChief2023::FaceOver(Vec3 point, std::function<void()> then) {
    constexpr float kSeconds = 1;
    Tween turning = Tween::Turn(Object(), Rotation::Look((point - Position()).Flat()), kSeconds);
    if (then) turning.OnEnd(std::move(then));
}

// The baton lands behind him, as the player sees it. The clips of blows call this, and so does the clip of a
// stun that strikes it out of his hand.
void ZombieChief2023::DropBaton() {
    constexpr float kFlight = 1;              // seconds
    constexpr Vec3 kSpin{2700, 0, 0};         // degrees during the flight: seven and a half turns
    constexpr float kLargestSideStep = 0.5f;  // metres; so it doesn't always land at the same place
    if (isDeadAlready || !_baton->IsActive()) return;
    _baton->SetActive(false);
    if (!_batonClone) _batonClone = thrownBaton->Clone();
    _batonClone->SetPlace(_baton->Position(), _baton->Turn());
    _batonClone->SetLocalScale(Object().LocalScale());
    _batonClone->SetActive(true);
    Vec3 place = Position() + (zombieStartPos - GetTargetPosition()).Flat().Normalized() * _batonDropDistance;
    place.z += engine::Random::Range(0.0f, kLargestSideStep);
    Tween::TurnAngles(*_batonClone, kSpin, kFlight);
    Tween::Jump(*_batonClone, place, batonHop, /*jumps=*/1, kFlight).OnEnd([this, place] {
        if (!isDeadAlready) FaceOver(place, [this] { Trigger(ActionState::MoveToBaton); });
    });
}

void ZombieChief2023::StateMoveToBaton(StateMachine&, Phase phase) {
    constexpr float kArmsLength = 1;  // metres
    if (phase == Phase::Enter)
        MoveToTarget(_batonClone->Position(), kArmsLength, [this] { Trigger(ActionState::PickUpBaton); });
}

void ZombieChief2023::PickBaton() {
    if (isDeadAlready) return;
    _baton->SetActive(true);
    if (!_batonClone) return;
    Tween::KillAllOf(*_batonClone);
    _batonClone->SetActive(false);
}

void ZombieChief2023::StatePickUpBaton(StateMachine&, Phase phase) {
    if (phase != Phase::Exit) return;
    FaceOver(GetTargetPosition());
    CheckPhaseHp();  // the boss's first phase can only end here: see MayChangePhase
}

// ---- The charge of his baton

void ZombieChief2023::StorageEnergy() {
    constexpr float kHigh = 40;  // metres
    if (ownFight._isStunning) return;
    CancelLighting();
    const Blow* const blow = BlowOf(Current());
    const auto flashes = static_cast<int>(_batonLightQueue.size());
    const Vec3 cloud = Position() + Vec3::Up() * kHigh;
    ShowEffect("BatonCharging");
    ShowEffect("ThunderCloud");
    EffectNamed("ThunderCloud")->SetPosition(cloud);
    const bool isForBlow = blow && blow->isAdvanced;  // RangedAttack needs twice as many flashes
    ownFight.lightning = StartRoutine(ChargeBaton(isForBlow ? (flashes + 1) / 2 : flashes, cloud));
}

// In each flash several bolts strike the baton. They come from the rim of the cloud.
engine::Routine<> ZombieChief2023::ChargeBaton(int flashes, Vec3 cloud) {
    constexpr float kCloudRadius = 2.5f;  // metres
    for (int i = 0; i < flashes; ++i) {
        co_await engine::Seconds(_batonLightDelay);
        const Vec3 baton = _batonLightRoot->Position();
        for (int bolt = 0; bolt < _batonLightQueue[static_cast<std::size_t>(i)]; ++bolt) {
            const engine::Vec2 side = engine::Random::InsideUnitCircle().Normalized() * kCloudRadius;
            EffectPoolManager::instance()
                ->SpawnEffAt("Effects/EF_LightingEffectBossQueen", baton)
                ->Get<LighttingEffect>()
                ->StartAction(cloud + Vec3{side.x, 0, side.y}, baton, /*haveCore=*/true, /*isFromBoss=*/true);
        }
        ShowEffect("LightningCharging");
        SetCharge(static_cast<float>(i) / static_cast<float>(_batonLightQueue.size()));
        Say("Attack_Lighting");
    }
}

void ZombieChief2023::SetCharge(float share) {
    constexpr float kSparks = 30;  // a second, from a full baton
    batonMesh->OwnMaterial().Set("_EmissionColor", engine::Colour{0.35f, 0.75f, 1} * share);
    SetElectricBaton(static_cast<int>(share * kSparks));
}

void ZombieChief2023::SetElectricBaton(int sparks) {
    EffectNamed("BatonCharging")->Get<engine::ParticleSystem>()->SetRate(static_cast<float>(sparks));
}

void ZombieChief2023::Discharge() {
    SetCharge(0);
    HideEffect("BatonCharging");
    HideEffect("ThunderCloud");
}

void ZombieChief2023::CancelLighting() {
    ownFight.lightning.Stop();
    Discharge();
}

}  // namespace Orvale
