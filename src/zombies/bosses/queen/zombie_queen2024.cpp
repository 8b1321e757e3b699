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

// Also where a battle is left in the middle of them.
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
    weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, 1.0f);
    weakpoint->AllWeakpointBreakHandler.Add([this] { OnBreakWeakPoint(); });
    nextAction = waitingAction = ActionState::None;
    attackPointIndex = lastestAttackIndex = 0;
    settling = attackTimer = 0;
    isCharging = isBehit = playsOnce = falls = doneAttack = triggerReplica = isReady = false;
    EndEffects();
}

void ZombieQueen2024::PrepareStates() {
    if (!master) BossFrame::Join(*this);
}

void ZombieQueen2024::Enter(AppearanceType) {
    BossFrame::KeepPace(*this, *animator);
    SetMoveSpeed(originalSpeed);
    DestroyAllStones();
    if (master) return;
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
    if (!StepTowardsAction()) return;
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
    actions.Update(2 * Time::Delta());
    if (playsOnce && !Plays("Idle")) {
        playsOnce = false;
        animator->SetInt("AttackType", 0);
    }
    if (!isDeadAlready && !(isBehit && falls)) TurnsToTarget();
}

// Her hands have moved.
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

// The clip of a charge runs until the charge ends, that of another action once.
void ZombieQueen2024::PlayOnce(ActionState action) {
    animator->SetInt("AttackType", static_cast<int>(action));
    playsOnce = true;
}

void ZombieQueen2024::SetIsCharging(bool value) { animator->SetBool("IsCharging", isCharging = value); }

// ---- Her numbers

const BossActionRecord& ZombieQueen2024::ConfigOf(ActionState action) const {
    static const BossActionRecord kNone;
    const BossActionRecord* const found = BossFrame::NumbersOf(*this, static_cast<int>(action));
    return found ? *found : kNone;
}

double ZombieQueen2024::WeakpointHpOf(ActionState action) const {
    return ConfigOf(action).WeakpointHp * DSystem::instance()->GetBossWeapointHpRate();
}

std::optional<double> ZombieQueen2024::ReplicaHp() {
    return master ? std::optional(WeakpointHpOf(ActionState::Replica)) : std::nullopt;
}

void ZombieQueen2024::AttackDone() {
    if (!targetPlayer() || isDeadAlready) return;
    BossFrame::SoundBlow();
    targetPlayer()->BeHit(Config().DmgToPlayer, ZOMBIE_TYPE(), this);
}

// ---- She comes

void ZombieQueen2024::AnimEvent_Appear() { SoundManager::instance()->PlayAudio2D(Entrance, 0, 1, 0); }

void ZombieQueen2024::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        const auto roots = engine::FindAll<QueenRootBase>();
        const auto route = static_cast<std::size_t>(BossStringValue(ZOMBIE_TYPE(), BossStr::Route));
        const auto& root = roots[route < roots.size() ? route : 0];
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

// ---- What she does next

void ZombieQueen2024::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) settling = 1;
    if (phase == Phase::Exit) animator->ResetTrigger("Idle");
    if (phase == Phase::Update && !beLocked && settling <= 0 && Plays("Idle")) DecideNextAction();
}

void ZombieQueen2024::DecideNextAction() {
    using enum ActionState;
    const float health = BossFrame::HealthShare(*this);
    if (hasReplicaStep && !triggerReplica && health <= ActiveReplicaHPThreshold) {
        triggerReplica = true;
        waitingAction = Replica;
        return Trigger(ZombieState::Move);
    }
    const BossActionWalk::Step& step = walk.NextOf(walk.PhaseAt(health));
    nextAction = engine::ParseEnum<ActionState>(step.action);
    if (nextAction == ActionState::Move) return Trigger(ZombieState::Move);
    if (IsOneOf(nextAction, {Scratch, BloodSucking, BloodBlind, Replica}))
        return Trigger(ZombieState::Attack);
    sm.SwitchState(ZombieState::None);
    Begin(nextAction);
}

void ZombieQueen2024::Begin(ActionState action) {
    settling = 1;
    lastAction = action;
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

void ZombieQueen2024::StateAttack(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) doneSetup = false;
    if (phase == Phase::Exit) settling = 1;
    if (phase != Phase::Update) return;
    if (!doneSetup && !TurnsToTarget()) {
        doneSetup = true;
        SetIsCharging(IsOneOf(nextAction, {ActionState::Scratch, ActionState::BloodSucking}));
        Begin(nextAction);
    }
    if (doneSetup && settling <= 0 && Plays("Idle") && !isCharging) sm.SwitchState(ZombieState::Idle);
}

// ---- Flights

// Each queen leaves out where the other is. Without such a point she stays.
Vec3 ZombieQueen2024::NextAttackPoint() {
    const ZombieQueen2024* const other = OtherQueen();
    for (std::size_t i = 0; i < movePoints.size(); ++i) {
        const std::size_t index = attackPointIndex++ % movePoints.size();
        if (movePoints[index]->pointType != ZombieQueenMovePoint::PointType::Attack ||
            (other && other->lastestAttackIndex == index))
            continue;
        lastestAttackIndex = index;
        return movePoints[index]->Position();
    }
    return Position();
}

void ZombieQueen2024::StateMove(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    settling = 1;
    tweenMove = engine::Tween::Run(Object(), MOVE_THROU_POINT_TIME,
                                   [this, from = Position(), to = NextAttackPoint()](float t) {
                                       SetPosition(Lerp(from, to, t));
                                   })
                    .Ease(engine::Ease::OutQuad)
                    .OnEnd([this] {
                        const ActionState waiting = std::exchange(waitingAction, ActionState::None);
                        if (waiting == ActionState::None) return Trigger(ZombieState::Idle);
                        animator->SetTrigger("Idle");
                        Begin(waiting);
                    });
}

// False when she faces it already.
bool ZombieQueen2024::TurnsToTarget() {
    const Vec3 way = GetTargetPosition() - Position();
    if (Angle(Object().Forward(), way) <= 1) return false;
    SetTurn(engine::Rotation::Look(way));
    return true;
}

// ---- A broken charge

bool ZombieQueen2024::CheckHeadShot(BulletLine& line) { return BossFrame::CheckOpenPart(*this, line); }

void ZombieQueen2024::OnBreakWeakPoint() {
    if (isCharging && !isBehit) {
        isBehit = true;
        falls = IsDoing(ActionState::Scratch);
        animator->SetBool("Fall", falls);
        animator->SetInt("BeHitType", falls ? 1 : 0);
        EndAction();
        Trigger(ZombieState::BeHit);
    }
    weakpoint->Deactive(false);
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
        if ((beHitTimer -= Time::Delta()) < 0 && Plays("Idle") && (!falls || fall.HasLanded()))
            Trigger(ZombieState::Idle);
    }
}

// ---- Her end

void ZombieQueen2024::OnDie() {
    EndAction();
    Trigger(ZombieState::Dead);
    bloodBall.HideAll();
    weakpoint->Deactive(false);
    RedEye(false);
    ClearFog();
    tweenMove.Kill();
    fall.Begin(Position());
    if (!master) return BossFrame::Fall(*this, kEnd);
    DespawnAfter(kEnd.removal);
}

void ZombieQueen2024::StateDead(StateMachine&, Phase phase) {
    if (phase == Phase::Update) fall.LayDown(Object(), *animator);
}

}  // namespace Orvale
