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

// His animator has this behaviour in the state of his run, so that he moves as soon as the clip begins.
class OnRunToPlayer final : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
    void OnEnter(engine::Animator& animator) override {
        animator.Get<ZombieRocky2022>()->ShoulderChargeBeginMove();
    }
};
DESCRIBE(OnRunToPlayer)

namespace {
using RockyAction = ZombieRocky2022::ActionState;
constexpr int kEyeLayer = 1;          // the layer of his animator that holds his eye open, if its weight is 1
constexpr float kShortestAction = 1;  // seconds during which BackToIdle can't end an attack
}  // namespace

// The delays fit his clips, so that he slows down shortly before he throws or strikes. ThrowMultiStoneRight
// is the only throw with the right hand: ThrowStonesInShapeRight uses the left one, in spite of its name.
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

// ---- The start of a fight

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
    _bracerGo->SetActive(!ownFight._firstTime);  // the boss wears the bracer only from the second meeting on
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

// Nothing hurts him while the player is dead, while he roars, and on his way to the player or back.
bool ZombieRocky2022::isImmune() {
    using enum ActionState;
    const PlayerRef& player = GameHub::instance()->player;
    return (player && player->isDead()) || ownFight._manualImmune || Is(Appear) || Is(RoarAppear) ||
           Is(Showoff1) || Is(Knockback) || Is(ShoulderCharge);
}

// ---- His entrance

void ZombieRocky2022::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._manualImmune = true;
        SetPosition(zombieStartPos);
        SetTurn(Rotation::Look((GetTargetPosition() - Position()).Flat()));
        animator->SetLayerWeight(kEyeLayer, 0);  // the boss's eye is shut
        Say("incoming");
        Say("Throwbigrock");
    } else if (phase == Phase::Exit) {
        ownFight._manualImmune = false;
        EndEntrance();
    }
}

// With `toCompletion`, nothing else can move the player's view until this clip has ended.
void ZombieRocky2022::AppearBegin() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim("Appear", /*smooth=*/false, /*toCompletion=*/true);
    EffectNamed("Ground")->SetLocalPosition({});  // at his last entrance, BeginSpakleOnArm has lowered it
    ShowEffect("Ground");
    ShowEffect("PickUpBig");
}

void ZombieRocky2022::Slam(const std::string& sound) {
    constexpr float kEffectLength = 3;  // seconds
    Say(sound);
    if (!_stoneUpEffect) return;
    ZombiePoolManager::Instance()->Pool->SpawnFor(kEffectLength, _stoneUpEffect, _lHand->Position());
}

void ZombieRocky2022::AppearLanding() {
    constexpr float kTurnTime = 0.5f;               // seconds
    GameHub::instance()->player->CameraBossDead();  // the landing shakes the view as much as a boss's fall
    ShowEffect("Landing");
    ActiveShadow(true);
    Tween::Turn(Object(), Rotation::Look((GetTargetPosition() - Position()).Flat()), kTurnTime);
}

// In spite of its name, ToggleDead has nothing to do with death. Here and below, `true` hides the player's
// controls, and `false` shows them again.
void ZombieRocky2022::AppearUION() { MainUIEvent::Current()->ToggleDead(false); }

// ---- His end

void ZombieRocky2022::OnDeadHandler() {
    animator->ResetTrigger("Stun");
    animator->SetTrigger("Dead");
    DestroyAllStones();
}

// The game shows no gore in South Korea. There he doesn't burst: his whole body soon disappears.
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
    constexpr float kVisibleInExplosion = 0.1f;  // seconds until the explosion hides his body
    if (!AutoDetectCountry::IsKR()) HideBody(kVisibleInExplosion);
}

// ---- Which action comes next

void ZombieRocky2022::BackToIdle() {
    if (ownFight._minDurationCount <= 0 && ownFight._finishAction) ZombieBossBase::BackToIdle();
}

// If a stun cuts one of these two moves short, he makes it again afterwards.
bool ZombieRocky2022::IsMustDo(Action action) const {
    return action == ActionState::ShoulderCharge || action == ActionState::Knockback;
}

// Usually he is idle between two actions, but not after his entrance and after a show-off. A show-off leads
// straight to ShoulderCharge. In his lists that action comes next anyway, so the list moves on by one step.
ZombieRocky2022::Action ZombieRocky2022::GetNextAction() {
    if (Is(ActionState::Appear)) return NextOfList();
    if (!Is(ActionState::Showoff1)) return ZombieBossBase::GetNextAction();
    fight.walk.Next();
    return ActionState::ShoulderCharge;
}

// "ConditionAwait" lets a waiting clip go on. If a stun cuts an action short, this trigger may stay set. Then
// the clip of the next action wouldn't wait at all.
void ZombieRocky2022::Signal(Action action) {
    if (action != kIdle) animator->ResetTrigger("ConditionAwait");
    ZombieBossBase::Signal(action);
}

// ---- Blows that the player can break

// ChargingSkill reads `delay` only when the blow begins, so later frames needn't add the extra time again.
void ZombieRocky2022::StateBlow(const Blow& blow, StateMachine& machine, Phase phase) {
    float delay = charging.delay + blow.delay;
    if (phase == Phase::Enter) {
        ownFight._minDurationCount = kShortestAction;
        fight.lastAttack = blow.action;
        if (blow.isThrow) BeginThrow(blow);
        if (blow.action == ActionState::MeleeTwoHands) delay += BeginTwoHands();
        CreateWeakpoint(blow.action);
    }
    ChargingSkill(machine, phase, delay);
    if (phase == Phase::Update && blow.action == ActionState::MeleeTwoHands) CountDown(machine.deltaTime());
}

// When the player meets him for the first time, the camera comes closer, and this blow takes longer.
float ZombieRocky2022::BeginTwoHands() {
    constexpr float kUsualWait = 3;  // seconds that he holds his fists up, if the table has no row
    constexpr float kLook = 1.5f;    // seconds that he holds them up longer, so that the player sees him well
    constexpr float kTurnTime = 2;   // seconds until the player looks at him
    const BossActionRecord* const record = GetActionConfig(ActionState::MeleeTwoHands);
    ownFight._timer = record ? record->AnimTime : kUsualWait;
    const bool isFirstTime = std::exchange(ownFight._firstTime, false);
    if (!isFirstTime) return 0;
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
    PlayerCamFollowBoss(bodyPart->Position(), kTurnTime);
    engine::SettingsStore::SetInt(PrefEncounterString(), 1);  // the player has met him now
    return kLook;
}

// The player's view always turns to `destinationRot` by itself. If `destinationRot` didn't follow, the view
// would turn away from Rocky again.
void ZombieRocky2022::PlayerCamFollowBoss(Vec3 target, float seconds) {
    const PlayerRef player = GameHub::instance()->player;
    Tween::Turn(player->Object(), Rotation::Look(target - player->Position()), seconds)
        .OnUpdate([player] { player->destinationRot = player->Turn(); })
        .OnEnd([player] { player->LockMoveCam = false; });
}

void ZombieRocky2022::CountDown(float seconds) {
    if (ownFight._timer <= 0) return;
    ownFight._timer -= seconds;
    if (ownFight._timer <= 0) animator->SetTrigger("ConditionAwait");
}

// The blows with his fists show the player's controls again, because BeginTwoHands may have hidden them.
void ZombieRocky2022::OnChargeOpens() {
    for (const Blow& blow : kBlows)
        if (blow.returnsControls && Is(blow.action)) MainUIEvent::Current()->ToggleDead(false);
}

// A blow also moves the player's view. That clip of the camera slows down together with Rocky.
void ZombieRocky2022::ShowChargeSpeed(float speed) {
    ZombieBossBase::ShowChargeSpeed(speed);
    const PlayerRef& player = GameHub::instance()->player;
    if (player && player->cameraAnim) player->cameraAnim->UpdateSpeed(player->isDead() ? 1 : speed);
}

void ZombieRocky2022::OnBlow(bool isWhole) {
    HurtTarget(GetDmgByAction(fight.lastAttack));
    if (isWhole) DoStompFx();
}

// The player can break the weak points of EyeOpen, but this doesn't stop Rocky. So the ShoulderCharge that
// follows hurts every player.
void ZombieRocky2022::OnBreakWeakPoint() {
    if (Is(ActionState::EyeOpen)) return;
    ShortenCharge();
    DoStun();
}

// His state doesn't change. The clip of the stun calls BackToIdle at its end, but until his next blow begins
// he counts as stunned, and his armour stops nothing.
void ZombieRocky2022::DoStun() {
    CancelThrowStones();
    CutCharge();
    ownFight._timer = 0;
    animator->SetTrigger("Stun");
    GameHub::instance()->player->cameraAnim->Stop(/*smooth=*/false);
    SetStunned(true);
}

// ---- Hits

double ZombieRocky2022::OnProtect(double damage, ZombiePart part, const SpecialBullet& bullet) {
    isHitShield = !fight.isStunned && protector && protector->IsProtected() && !IsOpenPart(part);
    if (!isHitShield) return damage;
    // `force` would only matter if the armour were broken.
    return protector->Take(damage * bullet.EnergyShieldDmgRate, part, /*force=*/false);
}

// While his eye is open in the action EyeOpen, every hit is critical. During the blow with two hands, only
// hits on the eye (the part Special) are critical.
DamageType ZombieRocky2022::GetCustomDmgType(DamageType input) {
    return Is(ActionState::EyeOpen) && ownFight._timer > 0 ? DamageType::Critical : input;
}
DamageType ZombieRocky2022::GetCustomDmgType(DamageType input, ZombiePart part) {
    return Is(ActionState::MeleeTwoHands) && part == ZombiePart::Special ? DamageType::Critical : input;
}

// ---- His eye. From his first blow with two hands on, it stays open for the rest of the fight.

void ZombieRocky2022::TwoHandOpenEyeBegin() {
    if (!ownFight._openEye && !EffectNamed("EyeOpen")->IsActive()) ShowEffect("EyeOpen");
}

void ZombieRocky2022::TwoHandOpenEye() {
    constexpr float kOpeningTime = 1;  // seconds
    if (std::exchange(ownFight._openEye, true)) return;
    Tween::Run(*this, kOpeningTime, [this](float weight) {
        animator->SetLayerWeight(kEyeLayer, weight);
    }).Ease(engine::Ease::Linear);
}

void ZombieRocky2022::StateEyeOpen(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._minDurationCount = kShortestAction;
        fight.lastAttack = ActionState::EyeOpen;  // the charge that follows deals the damage of this action
    }
    if (phase == Phase::Update) CountDown(machine.deltaTime());
    if (phase == Phase::Exit) DeactiveWeakpoint();
}

void ZombieRocky2022::EyeOpenBegin() {
    ownFight._timer = EyeOpenLoopDur;
    CreateWeakpoint(ActionState::EyeOpen);
}

// ---- He runs at the player (ShoulderCharge), and retreats far from him (Knockback)

// He goes along the straight line between him and the player.
void ZombieRocky2022::GoTo(float distance, float speed, bool awaited) {
    constexpr float kSearchRadius = 10;  // metres around the point in which there may be walkable ground
    const Vec3 player = GetTargetPosition();
    const Vec3 point = player + (Position() - player).Flat().Normalized() * distance;
    SetupMove(engine::Navigation::Nearest(point, kSearchRadius, {kGiantAgent}).value_or(point), speed);
    _moveEndAct = [this, awaited] {
        ownFight._finishAction = true;
        if (awaited) animator->SetTrigger("ConditionAwait");
    };
}

void ZombieRocky2022::StateShoulderCharge(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        ownFight._finishAction = false;
        GoTo(BaseShoulderChargeDistance, BaseShoulderChargeMoveSpeed, /*awaited=*/true);
    }
    if (phase == Phase::Update) UpdateMovePos();
    if (phase == Phase::Exit) ownFight._manualImmune = false;
}

void ZombieRocky2022::ShoulderChargeBeginMove() {
    BeginMove();
    ShowEffect("Flying");  // the dust behind him, which flies towards the right side of its object
    EffectNamed("Flying")->SetTurn(Rotation::FromTo(Vec3::Right(), -Object().Forward()));
}

void ZombieRocky2022::ShoulderChargeEndMoveMove() {
    GoTo(BaseMeleeAttackDistance, BaseBackToMeleePosSpeed, /*awaited=*/false);
    HideEffect("Flying");
    BeginMove();
}

// He stands so near that the player would see only his body. So the player's view turns up to his head.
void ZombieRocky2022::ShoulderChargeBackEndMove() {
    constexpr float kLooksUp = 0.4f;  // seconds
    EndMove();
    PlayerCamFollowBoss(HeadPosition(), kLooksUp);
}

// Knockback begins the later phases, in which he throws stones from afar. From then on, armour that breaks
// doesn't grow again.
void ZombieRocky2022::StateKnockback(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        protector->StopRegen();
        ownFight._finishAction = false;
        GoTo(BaseKnockbackDistance, BaseKnockbackRangeMoveSpeed, /*awaited=*/true);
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

// Only the first show-off of a fight leads straight to the charge. After a later one he is idle for a moment.
void ZombieRocky2022::Showoff1Done() {
    if (!Is(ActionState::Showoff1) || ownFight._showoff1Done) return;
    ownFight._showoff1Done = true;
    Trigger(GetNextAction());
}

// ---- His ultimate: a wave runs along the ground to the player

void ZombieRocky2022::UltimateDone() {
    constexpr float kWaveLength = 3;        // seconds
    constexpr double kShareOfHealth = 0.5;  // of the player's full health that the wave takes
    const auto wave = ZombiePoolManager::Instance()->Pool->SpawnFor(kWaveLength, _ultimateFxBase, Position());
    const double hurt = GameHub::instance()->player->maxHP() * kShareOfHealth;
    wave->Get<RockyUltimate>()->Init(targetPlayer(), *this, hurt, Position(), GetTargetPosition());
}

// ---- Effects, and how the player's view shakes

// ShoulderCharge has no clip for the camera. So the camera plays the clip of the blow with two hands, from
// the same moment on.
void ZombieRocky2022::BeginShoulderCharge() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim("MeleeTwoHands", animator->State().progress);
}
void ZombieRocky2022::BeginUtilmate() {
    GameHub::instance()->player->cameraAnim->PlayCamAnim("Ultimate", /*smooth=*/false, /*toCompletion=*/true);
}

void ZombieRocky2022::BeginPickUp(int type) {
    ShowEffect(type == 0 ? "PickUpBig" : "PickUpSmall");
    GameHub::instance()->player->gun->CameraShakeOverride(/*shake=*/0.5f, /*time=*/0.5f, /*vibrato=*/5);
}

// In his entrance he strikes the ground with each fist. Then the broken slabs of the ground sink away.
void ZombieRocky2022::BeginSpakleOnArm(int arm) {
    constexpr float kDepth = 2, kSinkTime = 2;  // metres, and seconds
    ShowEffect(arm == 1 ? "SparkleL" : "SparkleR");
    Tween::MoveLocal(*EffectNamed("Ground"), -Vec3::Up() * kDepth, kSinkTime).OnEnd([this] {
        HideEffect("Ground");
    });
}

}  // namespace Orvale
