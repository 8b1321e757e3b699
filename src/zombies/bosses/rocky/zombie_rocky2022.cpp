#include "zombies/bosses/rocky/zombie_rocky2022.h"

#include "engine/animation/animator.h"
#include "engine/animation/state_behaviour.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/navigation/navigation.h"
#include "engine/render/material.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "guns/special_bullet.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/bosses/rocky/rocky_ultimate.h"
#include "zombies/gear/protector.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

using engine::Rotation, engine::Tween, engine::Vec3;

DESCRIBE(ZombieRocky2022, _baseBigStone, _baseSmallStone, _BigStoneMats, _rHand, _lHand, _bracerGo,
         _stoneSmallDestroyFx, stoneExploFx, _ultimateFxBase, _stoneUpEffect, bigStones, smallStones,
         ThrowPrepareStone, ThrowPrepareMultiStone, ThrowSplitDone, ThrowMultiDone, ThrowInShapeDone,
         CancelThrowStones, AppearBegin, AppearSlam1, AppearSlam2, AppearLanding, AppearUION, AppearDone,
         BeginDead, TwoHandOpenEyeBegin, TwoHandOpenEye, ShoulderChargeBeginMove, ShoulderChargeEndMoveMove,
         ShoulderChargeBackEndMove, KnockbackBeginMove, EyeOpenBegin, UltimateDone, Showoff1Done,
         BeginShoulderCharge, BeginUtilmate, BeginPickUp, BeginRoar, DoStompFx, DoAttackUltimateFX,
         BeginFireOnArm, BeginSpakleOnArm, StopSpakleOnArm)

// He sets out when the clip of his run begins.
class OnRunToPlayer final : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void OnEnter(engine::Animator& animator) override {
        animator.Get<ZombieRocky2022>()->ShoulderChargeBeginMove();
    }
};
DESCRIBE(OnRunToPlayer)

namespace {
using RockyAction = ZombieRocky2022::ActionState;
}

const ZombieRocky2022::Blow ZombieRocky2022::kBlows[] = {
    {.action = RockyAction::ThrowStone, .delay = 1.85f, .isThrow = true},
    {.action = RockyAction::ThrowStonesSplit, .delay = 1.85f, .isThrow = true},
    {.action = RockyAction::ThrowMultiStoneRight, .delay = 0.2f, .isThrow = true, .isRight = true},
    {.action = RockyAction::ThrowMultiStoneLeft, .delay = 0.25f, .isThrow = true},
    {.action = RockyAction::ThrowStonesInShapeRight, .delay = 0.2f, .isThrow = true},
    {.action = RockyAction::ThrowStonesInShapeLeft, .delay = 0.25f, .isThrow = true},
    {.action = RockyAction::MeleeLeftHand, .delay = -0.15f, .returnsControls = true},
    {.action = RockyAction::MeleeRightHand, .delay = -0.15f, .returnsControls = true},
    {.action = RockyAction::MeleeTwoHands, .delay = -0.3f, .returnsControls = true},
    {.action = RockyAction::Ultimate, .delay = 0},
};

// ---- A life

void ZombieRocky2022::InitStateMachine() {
    using enum ActionState;
    for (const Blow& blow : kBlows)
        _sm->RegisterState(blow.action, [this, &blow](StateMachine& machine, Phase phase) {
            StateBlow(blow, machine, phase);
        });
    _sm->RegisterState(Appear, this, &ZombieRocky2022::StateAppear);
    _sm->RegisterState(MiniStun, this, &ZombieRocky2022::StateMiniStun);
    _sm->RegisterState(ShoulderCharge, this, &ZombieRocky2022::StateShoulderCharge);
    _sm->RegisterState(Knockback, this, &ZombieRocky2022::StateKnockback);
    _sm->RegisterState(EyeOpen, this, &ZombieRocky2022::StateEyeOpen);
    _sm->RegisterState(Showoff1, this, &ZombieRocky2022::StateShowoff1);
}

void ZombieRocky2022::BeginFight() {
    ownFight = {};
    ownFight._firstTime = Is1stTimeEncounter();
    _bracerGo->SetActive(!ownFight._firstTime);
    SetupStone();
    Trigger(ActionState::Appear);
}

void ZombieRocky2022::OnDestroy() {
    bigStones.DestroyAll();
    smallStones.DestroyAll();
}

void ZombieRocky2022::OnFrame() {
    ZombieBossBase::OnFrame();
    if (ownFight._minDurationCount > 0) ownFight._minDurationCount -= engine::Time::Delta();
}

bool ZombieRocky2022::isImmune() {
    using enum ActionState;
    const PlayerRef& player = GameHub::instance()->player;
    return (player && player->isDead()) || ownFight._manualImmune || Is(Appear) || Is(RoarAppear) ||
           Is(Showoff1) || Is(Knockback) || Is(ShoulderCharge);
}

// ---- He comes

void ZombieRocky2022::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._manualImmune = true;
        SetPosition(zombieStartPos);
        SetTurn(Rotation::Look((GetTargetPosition() - Position()).Flat()));
        animator->SetLayerWeight(1, 0);
        Say("incoming");
        Say("Throwbigrock");
    } else if (phase == Phase::Exit) {
        ownFight._manualImmune = false;
        EndEntrance();
    }
}

void ZombieRocky2022::AppearBegin() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim("Appear", false, true);
    EffectNamed("Ground")->SetLocalPosition({});
    ShowEffect("Ground");
    ShowEffect("PickUpBig");
}

void ZombieRocky2022::Slam(const std::string& sound) {
    Say(sound);
    if (_stoneUpEffect) ZombiePoolManager::Instance()->Pool->SpawnFor(3, _stoneUpEffect, _lHand->Position());
}

void ZombieRocky2022::AppearLanding() {
    GameHub::instance()->player->CameraBossDead();
    ShowEffect("Landing");
    ActiveShadow(true);
    Tween::Turn(Object(), Rotation::Look((GetTargetPosition() - Position()).Flat()), 0.5f);
}

void ZombieRocky2022::AppearUION() { MainUIEvent::Current()->ToggleDead(false); }

// ---- His end

void ZombieRocky2022::OnDeadHandler() {
    animator->ResetTrigger("Stun");
    animator->SetTrigger("Dead");
    DestroyAllStones();
}

BossEnd ZombieRocky2022::End() const {
    BossEnd end = kEnd;
    if (AutoDetectCountry::IsKR()) end.removal = 0.25f;
    return end;
}

void ZombieRocky2022::BeginDead() {
    Say("Dead");
    HideEffect("FireL");
    HideEffect("FireR");
    MyDoDead();
    if (!AutoDetectCountry::IsKR()) HideBody(0.1f);
}

// ---- What he does next

void ZombieRocky2022::BackToIdle() {
    if (ownFight._minDurationCount <= 0 && ownFight._finishAction) ZombieBossBase::BackToIdle();
}

bool ZombieRocky2022::IsMustDo(Action action) const {
    return action == ActionState::ShoulderCharge || action == ActionState::Knockback;
}

// A show-off leads to the charge that stands behind it in his list.
ZombieRocky2022::Action ZombieRocky2022::GetNextAction() {
    if (Is(ActionState::Appear)) return NextOfList();
    if (!Is(ActionState::Showoff1)) return ZombieBossBase::GetNextAction();
    fight.walk.Next();
    return ActionState::ShoulderCharge;
}

// An action that a stun has cut short may leave its trigger behind, which would cut the next one short.
void ZombieRocky2022::Signal(Action action) {
    if (action != kIdle) animator->ResetTrigger("ConditionAwait");
    ZombieBossBase::Signal(action);
}

// ---- Blows that can be broken

void ZombieRocky2022::StateBlow(const Blow& blow, StateMachine& machine, Phase phase) {
    float delay = charging.delay + blow.delay;
    if (phase == Phase::Enter) {
        ownFight._minDurationCount = 1;
        fight.lastAttack = blow.action;
        if (blow.isThrow) BeginThrow(blow);
        if (blow.action == ActionState::MeleeTwoHands) delay += BeginTwoHands();
        CreateWeakpoint(blow.action);
    }
    ChargingSkill(machine, phase, delay);
    if (phase == Phase::Update && blow.action == ActionState::MeleeTwoHands) CountDown(machine.deltaTime());
}

// Who meets him for the first time has a good look at it. Gives the seconds that this takes.
float ZombieRocky2022::BeginTwoHands() {
    constexpr float kLook = 1.5f;  // seconds
    const BossActionRecord* const record = GetActionConfig(ActionState::MeleeTwoHands);
    ownFight._timer = record ? record->AnimTime : 3;
    if (!std::exchange(ownFight._firstTime, false)) return 0;
    ownFight._timer += kLook;
    DoDollyCamFx(
        {.beginFov = 5,
         .beginTime = 1.5f,
         .beginHold = 2,
         .forwardMoveDistance = 1,
         .forwardMoveTime = 1,
         .upMoveDistance = 0.1f,
         .upMoveTime = 1},
        [] { MainUIEvent::Current()->ToggleDead(true); }, [] { MainUIEvent::Current()->ToggleDead(false); });
    PlayerCamFollowBoss(bodyPart->Position(), 2);
    engine::SettingsStore::SetInt(PrefEncounterString(), 1);
    return kLook;
}

void ZombieRocky2022::PlayerCamFollowBoss(Vec3 target, float seconds) {
    const PlayerRef player = GameHub::instance()->player;
    Tween::Turn(player->Object(), Rotation::Look(target - player->Position()), seconds)
        .OnUpdate([player] { player->destinationRot = player->Turn(); })
        .OnEnd([player] { player->LockMoveCam = false; });
}

void ZombieRocky2022::CountDown(float seconds) {
    if (ownFight._timer > 0 && (ownFight._timer -= seconds) <= 0) animator->SetTrigger("ConditionAwait");
}

void ZombieRocky2022::OnChargeOpens() {
    for (const Blow& blow : kBlows)
        if (blow.returnsControls && Is(blow.action)) MainUIEvent::Current()->ToggleDead(false);
}

// The player's view reels as slowly as he strikes.
void ZombieRocky2022::ShowChargeSpeed(float speed) {
    ZombieBossBase::ShowChargeSpeed(speed);
    const PlayerRef& player = GameHub::instance()->player;
    if (player && player->cameraAnim) player->cameraAnim->UpdateSpeed(player->isDead() ? 1 : speed);
}

void ZombieRocky2022::OnBlow(bool isWhole) {
    HurtTarget(GetDmgByAction(fight.lastAttack));
    if (isWhole) DoStompFx();
}

void ZombieRocky2022::OnBreakWeakPoint() {
    if (Is(ActionState::EyeOpen)) return;
    ShortenCharge();
    DoStun();
}

// His clip leads back from it. Until his next blow his armour stops nothing.
void ZombieRocky2022::DoStun() {
    CancelThrowStones();
    CutCharge();
    ownFight._timer = 0;
    animator->SetTrigger("Stun");
    GameHub::instance()->player->cameraAnim->Stop(false);
    SetStunned(true);
}

// ---- Hits

double ZombieRocky2022::OnProtect(double damage, ZombiePart part, const SpecialBullet& bullet) {
    isHitShield = !fight.isStunned && protector && protector->IsProtected() && !IsOpenPart(part);
    return isHitShield ? protector->Take(damage * bullet.EnergyShieldDmgRate, part, false) : damage;
}

DamageType ZombieRocky2022::GetCustomDmgType(DamageType input) {
    return Is(ActionState::EyeOpen) && ownFight._timer > 0 ? DamageType::Critical : input;
}
DamageType ZombieRocky2022::GetCustomDmgType(DamageType input, ZombiePart part) {
    return Is(ActionState::MeleeTwoHands) && part == ZombiePart::Special ? DamageType::Critical : input;
}

// ---- His eye, which stays open after the first time

void ZombieRocky2022::TwoHandOpenEyeBegin() {
    if (!ownFight._openEye && !EffectNamed("EyeOpen")->IsActive()) ShowEffect("EyeOpen");
}

void ZombieRocky2022::TwoHandOpenEye() {
    if (std::exchange(ownFight._openEye, true)) return;
    Tween::Run(*this, 1, [this](float t) { animator->SetLayerWeight(1, t); }).Ease(engine::Ease::Linear);
}

void ZombieRocky2022::StateEyeOpen(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._minDurationCount = 1;
        fight.lastAttack = ActionState::EyeOpen;
    }
    if (phase == Phase::Update) CountDown(machine.deltaTime());
    if (phase == Phase::Exit) DeactiveWeakpoint();
}

void ZombieRocky2022::EyeOpenBegin() {
    ownFight._timer = EyeOpenLoopDur;
    CreateWeakpoint(ActionState::EyeOpen);
}

// ---- He runs at the player, and retreats

// To the point at that distance from the player, on the side on which Rocky stands.
void ZombieRocky2022::GoTo(float distance, float speed, bool awaited) {
    const Vec3 player = GetTargetPosition(),
               point = player + (Position() - player).Flat().Normalized() * distance;
    SetupMove(engine::Navigation::Nearest(point, 10, {kGiantAgent}).value_or(point), speed);
    _moveEndAct = [this, awaited] {
        ownFight._finishAction = true;
        if (awaited) animator->SetTrigger("ConditionAwait");
    };
}

void ZombieRocky2022::StateShoulderCharge(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._finishAction = false;
        GoTo(BaseShoulderChargeDistance, BaseShoulderChargeMoveSpeed, true);
    }
    if (phase == Phase::Update) UpdateMovePos();
    if (phase == Phase::Exit) ownFight._manualImmune = false;
}

void ZombieRocky2022::ShoulderChargeBeginMove() {
    BeginMove();
    ShowEffect("Flying");
    EffectNamed("Flying")->SetTurn(Rotation::FromTo(Vec3::Right(), -Object().Forward()));
}

void ZombieRocky2022::ShoulderChargeEndMoveMove() {
    GoTo(BaseMeleeAttackDistance, BaseBackToMeleePosSpeed, false);
    HideEffect("Flying");
    BeginMove();
}

// So near him, the player looks up at his head.
void ZombieRocky2022::ShoulderChargeBackEndMove() {
    constexpr float kLooksUp = 0.4f;  // seconds
    EndMove();
    PlayerCamFollowBoss(HeadPosition(), kLooksUp);
}

void ZombieRocky2022::StateKnockback(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        protector->StopRegen();
        ownFight._finishAction = false;
        GoTo(BaseKnockbackDistance, BaseKnockbackRangeMoveSpeed, true);
    }
    if (phase == Phase::Update) UpdateMovePos();
}

void ZombieRocky2022::StateShowoff1(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossCenter);
    ownFight._manualImmune = true;
    DeactiveWeakpoint();
}

void ZombieRocky2022::StateMiniStun(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) animator->ResetTrigger("Stun");
}

void ZombieRocky2022::Showoff1Done() {
    if (Is(ActionState::Showoff1) && !std::exchange(ownFight._showoff1Done, true)) Trigger(GetNextAction());
}

// ---- His last blow

void ZombieRocky2022::UltimateDone() {
    constexpr float kWave = 3;  // seconds
    const auto wave = ZombiePoolManager::Instance()->Pool->SpawnFor(kWave, _ultimateFxBase, Position());
    wave->Get<RockyUltimate>()->Init(targetPlayer(), *this, GameHub::instance()->player->maxHP() * 0.5,
                                     Position(), GetTargetPosition());
}

// ---- What is seen

void ZombieRocky2022::BeginShoulderCharge() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim("MeleeTwoHands", animator->State().progress);
}
void ZombieRocky2022::BeginUtilmate() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim("Ultimate", false, true);
}

void ZombieRocky2022::BeginPickUp(int type) {
    ShowEffect(type == 0 ? "PickUpBig" : "PickUpSmall");
    GameHub::instance()->player->gun->CameraShakeOverride(0.5f, 0.5f, 5);
}

void ZombieRocky2022::BeginSpakleOnArm(int arm) {
    ShowEffect(arm == 1 ? "SparkleL" : "SparkleR");
    Tween::MoveLocal(*EffectNamed("Ground"), -Vec3::Up() * 2, 2).OnEnd([this] { HideEffect("Ground"); });
}

}  // namespace Orvale
