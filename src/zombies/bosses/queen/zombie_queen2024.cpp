#include "zombies/bosses/queen/zombie_queen2024.h"

#include "battle/level/markers.h"
#include "config/config_manager.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_string.h"
#include "zombies/bosses/queen/queen_root_base.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ZombieQueen2024, actionDatas, ActiveReplicaHPThreshold, _baseUIWeakpoint, EyeFxs, bsFxs,
         bsPlayersFxs, bloodBall, replicaShowFx, FogColor, FOG_START_DISTANCE, FOG_END_DISTANCE, fogTweenTime,
         MOVE_THROU_POINT_TIME, BLOOKSUCKING_DMG_INTERVAL, Entrance, Bloodsucking, Skill, AttackDone,
         AnimEvent_Appear, AnimEvent_ActiveFxBs, AnimEvent_ShowReplica)

// ---- A life

void ZombieQueen2024::OnCreate() {
    using enum ZombieState;
    ZombieClassic::OnCreate();
    animator = Get<engine::Animator>();
    OnZombieDie.Add(this, &ZombieQueen2024::OnDie);
    sm.RegisterState(Appear, this, &ZombieQueen2024::StateAppear);
    sm.RegisterState(Idle, this, &ZombieQueen2024::StateIdle);
    sm.RegisterState(ZombieState::Move, this, &ZombieQueen2024::StateMove);
    sm.RegisterState(Attack, this, &ZombieQueen2024::StateAttack);
    sm.RegisterState(BeHit, this, &ZombieQueen2024::StateBeHit);
    sm.RegisterState(ZombieState::Dead, this, &ZombieQueen2024::StateDead);
    actions.RegisterState(ActionState::Scratch, this, &ZombieQueen2024::StateScratch);
    actions.RegisterState(ActionState::BloodSucking, this, &ZombieQueen2024::StateBloodSucking);
    actions.RegisterState(ActionState::BloodBlind, this, &ZombieQueen2024::StateBloodBlind);
    actions.RegisterState(ActionState::HideBegin, this, &ZombieQueen2024::StateHideBegin);
    actions.RegisterState(ActionState::HideEnd, this, &ZombieQueen2024::StateHideEnd);
    actions.RegisterState(ActionState::Replica, this, &ZombieQueen2024::StateReplica);
    actions.RegisterState(ActionState::SpawnZombies, this, &ZombieQueen2024::StateSpawnZombies);
}

void ZombieQueen2024::OnEnable() {
    ZombieClassic::OnEnable();
    DSystem::instance()->OnGamePause.Add(this, &ZombieQueen2024::PauseHum);
    DSystem::instance()->OnGameResume.Add(this, &ZombieQueen2024::ResumeHum);
}

void ZombieQueen2024::OnDisable() {
    ZombieClassic::OnDisable();
    DSystem::instance()->OnGamePause.Remove(this, &ZombieQueen2024::PauseHum);
    DSystem::instance()->OnGameResume.Remove(this, &ZombieQueen2024::ResumeHum);
    EndEffects();
    master = replica = nullptr;
}

// The player can leave a battle in the middle of a drain or of her fog, so OnDisable calls this, too.
void ZombieQueen2024::EndEffects() {
    ShowBeams(false);
    RedEye(false);
    RestoreAir();
}

void ZombieQueen2024::ResetLife() {
    sm.Reset();
    actions.Reset();
    animator->BeginAnew();
    animator->SetSpeed(1);
    animator->SetTrigger("Start");
    tweenMove.Kill();
    constexpr float kMarkerSize = 1;
    weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, kMarkerSize);
    weakpoint->AllWeakpointBreakHandler.Add([this] { OnBreakWeakPoint(); });
    nextAction = waitingAction = ActionState::None;
    attackPointIndex = lastestAttackIndex = 0;
    settling = attackTimer = 0;
    isCharging = isBehit = playsOnce = falls = doneAttack = triggerReplica = isReady = false;
    EndEffects();
}

void ZombieQueen2024::PrepareStates() {
    if (!master) BossFrame::Join(*this);  // the replica is no boss
}

void ZombieQueen2024::Enter(AppearanceType) {
    BossFrame::KeepPace(*this, *animator);
    SetMoveSpeed(originalSpeed);
    DestroyAllStones();
    if (master) return;  // ShowReplica prepares the replica
    const BossActionSet& set =
        BossActionWalk::Choose(actionDatas, BossStringValue(ZOMBIE_TYPE(), BossStr::ActionId));
    walk = BossActionWalk(set);
    hasReplicaStep = IsOneOf("Replica", set.ActionPhases);
    weakpointShowType = WeakpointShowType{BossStringValue(ZOMBIE_TYPE(), BossStr::WeakPointKind)};
    Trigger(ZombieState::Appear);
    BossFrame::Watch(*this);
    if (hasReplicaStep) MakeReplica();
}

void ZombieQueen2024::OnFrame() {
    const bool isPrepared = StepTowardsAction();
    if (!isPrepared) return;
    ZombieBase::OnFrame();
    if (isDespawned) return;
    if (DSystem::instance()->IsGameEnd()) {
        ShowBeams(false);
        RedEye(false);
        return ClearFog();
    }
    if (!IsInAction() || (master && !isReady)) return;
    settling -= Time::Delta();
    sm.Update(Time::Delta());
    actions.Update(2 * Time::Delta());  // twice as fast as the rest of her
    if (playsOnce && !Plays("Idle")) {
        playsOnce = false;  // the clip has begun
        animator->SetInt("AttackType", 0);
    }
    const bool isFalling = isBehit && falls;
    if (!isDeadAlready && !isFalling) TurnToTarget();
}

// Her hands have moved with her clip, and the beams begin there.
void ZombieQueen2024::OnLateFrame() {
    ZombieClassic::OnLateFrame();
    if (isDraining) PlaceBeams();
}

// ---- Her animator

bool ZombieQueen2024::Plays(engine::NameHash state) const {
    return animator->State().name == state && !animator->IsFading();
}

void ZombieQueen2024::Trigger(ZombieState state) {
    using enum ZombieState;
    if (!BossFrame::MayEnter(*this, state)) return;
    if (state == Idle) animator->SetTrigger("Idle");
    if (state == ZombieState::Move) animator->SetTrigger("Move");
    if (state == Attack) animator->SetTrigger("Attack");
    if (state == BeHit) animator->SetTrigger("Behit");
    if (state == ZombieState::Dead) animator->SetTrigger("Dead");
    if (state == Appear) animator->SetTrigger("Appear");
    sm.SwitchState(state);
}

// Starts the clip of an action. The animator repeats a clip as long as "AttackType" has its number, so
// OnFrame sets "AttackType" to 0 as soon as the clip runs. The clips of a dive and of a drain don't need this
// function: they run until EndAction.
void ZombieQueen2024::PlayOnce(ActionState action) {
    animator->SetInt("AttackType", static_cast<int>(action));
    playsOnce = true;
}

void ZombieQueen2024::SetIsCharging(bool value) {
    isCharging = value;
    animator->SetBool("IsCharging", value);
}

// ---- Values of her actions

const BossActionRecord& ZombieQueen2024::ConfigOf(ActionState action) const {
    static const BossActionRecord kNone;  // for an action without a row, which does no damage
    const BossActionRecord* const found = BossFrame::NumbersOf(*this, static_cast<int>(action));
    return found ? *found : kNone;
}

double ZombieQueen2024::WeakpointHpOf(ActionState action) const {
    return ConfigOf(action).WeakpointHp * DSystem::instance()->GetBossWeapointHpRate();
}

// The replica's health has its own value in the table. For the boss herself there is no value here.
std::optional<double> ZombieQueen2024::ReplicaHp() {
    return master ? std::optional(WeakpointHpOf(ActionState::Replica)) : std::nullopt;
}

void ZombieQueen2024::AttackDone() {
    if (!targetPlayer() || isDeadAlready) return;
    BossFrame::SoundBlow();
    targetPlayer()->BeHit(Config().DmgToPlayer, ZOMBIE_TYPE(), this);
}

// ---- Her entrance

void ZombieQueen2024::AnimEvent_Appear() {
    SoundManager::instance()->PlayAudio2D(Entrance, /*delay=*/0, /*volume=*/1, /*addPitch=*/0);
}

void ZombieQueen2024::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        const auto roots = engine::FindAll<QueenRootBase>();
        const auto route = static_cast<std::size_t>(BossStringValue(ZOMBIE_TYPE(), BossStr::Route));
        const auto& root = roots[route < roots.size() ? route : 0];  // an unknown route becomes the first one
        movePoints = root->movePoints;
        SetPosition(root->Position());
        SetTurn(engine::Rotation::Look(GetTargetPosition() - Position()));
    } else if (phase == Phase::Update) {
        if (Plays("Idle")) Trigger(ZombieState::Idle);
    } else {
        FindTargetPlayer();
        BossFrame::BeginFight();
    }
}

// ---- Her next action

void ZombieQueen2024::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) settling = 1;
    if (phase == Phase::Exit) animator->ResetTrigger("Idle");
    if (phase == Phase::Update && !beLocked && settling <= 0 && Plays("Idle")) DecideNextAction();
}

// A new phase begins only at the end of a loop in her list, even if her health is low enough earlier.
void ZombieQueen2024::DecideNextAction() {
    using enum ActionState;
    const float health = BossFrame::HealthShare(*this);
    const bool mustCallReplica = hasReplicaStep && !triggerReplica && health <= ActiveReplicaHPThreshold;
    if (mustCallReplica) {  // at her next attack point
        triggerReplica = true;
        waitingAction = Replica;
        return Trigger(ZombieState::Move);
    }
    const BossActionWalk::Step& step = walk.NextOf(walk.PhaseAt(health));
    nextAction = engine::ParseEnum<ActionState>(step.action);
    if (nextAction == ActionState::Move) return Trigger(ZombieState::Move);
    if (IsOneOf(nextAction, {Scratch, BloodSucking, BloodBlind, Replica}))
        return Trigger(ZombieState::Attack);
    // Her other actions need no attack state. Each of them calls RestAfterAction at its end.
    sm.SwitchState(ZombieState::None);
    Begin(nextAction);
}

void ZombieQueen2024::Begin(ActionState action) {
    settling = 1;
    lastAction = action;
    // SwitchState ignores the current state. By way of Idle the same action can begin twice in a row.
    actions.SwitchState(ActionState::Idle);
    actions.SwitchState(action);
}

void ZombieQueen2024::EndAction() {
    animator->SetBool("PrepareDone", false);
    animator->SetInt("AttackType", 0);
    SetIsCharging(false);
    actions.SwitchState(ActionState::Idle);
}

void ZombieQueen2024::RestAfterAction() {
    EndAction();
    Trigger(ZombieState::Idle);
}

// First she turns to the player. Then her action begins, and she rests as soon as its clip is over.
void ZombieQueen2024::StateAttack(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) doneSetup = false;
    if (phase == Phase::Exit) settling = 1;
    if (phase != Phase::Update) return;
    if (!doneSetup && !TurnToTarget()) {
        doneSetup = true;
        SetIsCharging(IsOneOf(nextAction, {ActionState::Scratch, ActionState::BloodSucking}));
        Begin(nextAction);
    }
    if (doneSetup && settling <= 0 && Plays("Idle") && !isCharging) sm.SwitchState(ZombieState::Idle);
}

// ---- Flights

// Goes through the attack points in turn, but leaves out the one to which the other queen flew last. If there
// is no other point, she stays where she is.
Vec3 ZombieQueen2024::NextAttackPoint() {
    const ZombieQueen2024* const other = OtherQueen();
    for (std::size_t i = 0; i < movePoints.size(); ++i) {
        const std::size_t index = attackPointIndex % movePoints.size();
        ++attackPointIndex;
        const bool isAttackPoint = movePoints[index]->pointType == ZombieQueenMovePoint::PointType::Attack;
        const bool isTaken = other && other->lastestAttackIndex == index;
        if (!isAttackPoint || isTaken) continue;
        lastestAttackIndex = index;
        return movePoints[index]->Position();
    }
    return Position();
}

void ZombieQueen2024::StateMove(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    settling = 1;
    const Vec3 from = Position(), to = NextAttackPoint();
    tweenMove = engine::Tween::Run(Object(), MOVE_THROU_POINT_TIME,
                                   [this, from, to](float t) { SetPosition(Lerp(from, to, t)); })
                    .Ease(engine::Ease::OutQuad)
                    .OnEnd([this] { EndFlight(); });
}

void ZombieQueen2024::EndFlight() {
    const ActionState waiting = std::exchange(waitingAction, ActionState::None);
    if (waiting == ActionState::None) return Trigger(ZombieState::Idle);
    animator->SetTrigger("Idle");  // ends the clip of the flight; her state changes only after the action
    Begin(waiting);
}

bool ZombieQueen2024::TurnToTarget() {
    constexpr float kNearlyThere = 1;  // degrees
    const Vec3 toTarget = GetTargetPosition() - Position();
    if (Angle(Object().Forward(), toTarget) <= kNearlyThere) return false;
    SetTurn(engine::Rotation::Look(toTarget));
    return true;
}

// ---- The player stops a dive or a drain

bool ZombieQueen2024::CheckHeadShot(BulletLine& line) { return BossFrame::CheckOpenPart(*this, line); }

void ZombieQueen2024::OnBreakWeakPoint() {
    if (isCharging && !isBehit) {
        isBehit = true;
        falls = IsDoing(ActionState::Scratch);  // only a stopped dive brings her to the ground
        animator->SetBool("Fall", falls);
        animator->SetInt("BeHitType", falls ? 1 : 0);  // her present animator only reads "Fall"
        EndAction();
        Trigger(ZombieState::BeHit);
    }
    weakpoint->Deactive(/*playBreak=*/false);
}

void ZombieQueen2024::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        beHitTimer = 1;
        tweenMove.Kill();
        fall.Begin(Position());
    } else if (phase == Phase::Exit) {
        animator->ResetTrigger("Behit");
        isBehit = false;
    } else {
        if (falls) SetPosition(fall.Follow(*animator));
        beHitTimer -= Time::Delta();
        const bool isOver = beHitTimer < 0 && Plays("Idle") && (!falls || fall.HasLanded());
        if (isOver) Trigger(ZombieState::Idle);
    }
}

// ---- Her end

void ZombieQueen2024::OnDie() {
    EndAction();
    Trigger(ZombieState::Dead);
    bloodBall.HideAll();
    weakpoint->Deactive(/*playBreak=*/false);
    RedEye(false);
    ClearFog();
    tweenMove.Kill();
    fall.Begin(Position());
    if (master)
        DespawnAfter(kEnd.removal);  // the replica's body is removed, and the battle goes on
    else
        BossFrame::Fall(*this, kEnd);
}

void ZombieQueen2024::StateDead(StateMachine&, Phase phase) {
    if (phase == Phase::Update) fall.LayDown(Object(), *animator);
}

}  // namespace Orvale
