#include "zombies/bosses/ripper/zombie_ripper_boss.h"

#include "battle/gameplay.h"
#include "engine/animation/animator.h"
#include "engine/audio/sound_clip.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "zombies/body/weak_points.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ZombieRipperBoss, stoneTFs, stoneFxs, deadFx, deathEyeFxPrefab, chargedEyeFxPrefab, stoneBehitFx, weakpointUI,
         rageSound, wpExlosionSound, rightFootSound, leftFootSound, eyeDeadSound, bodyExplosionSound, stoneBehitSound,
         stone1OnPlayerSound, stone2OnPlayerSound, ShowDeadFX, ShotFirstStone, ShotSecondStone, DoneCritAttack,
         SetupDestPoint, ResetWander, TriggerWander, ResetEyeBlendType, SetRightEyeAnimReady, SetLeftEyeAnimReady,
         SetRightUpAnimReady, SetLeftUpAnimReady, SetRightDownAnimReady, SetLeftDownAnimReady, SetAllReady)

// ---- A life

void ZombieRipperBoss::BuildUpdateInit() {
    ZombieRipperBase::BuildUpdateInit();
    navmeshAgentTypeId = kGiantAgent;
    curHpEyeObj = curHpStoneObj = nullptr;
    animator->SetBool("Wander", false);
    animator->SetBool("IsDead", false);
    deadFx->SetActive(false);
    for (const ObjectRef& effect : stoneFxs) effect->SetActive(false);
    wanderPoint.reset();
    normalAttackCount = 0;
    movementTime = idleBehitTimer = 0;
    hasCrit = isInCritAtk = isFacingPlayer = false;
    BossFrame::Join(*this);

    MakeEyes();
    for (EyeControl& eye : eyes) eye.Init(totalHP / static_cast<double>(eyes.size()));
    for (StoneControl& stone : stoneTFs) stone.Init(StoneMaxHp());
    SetIsCharging(false);
}

void ZombieRipperBoss::MakeEyes() {
    for (const ObjectRef& eye : GetAvailableFireTrans()) {
        if (eyes.size() == lasers.size()) return;
        eyes.emplace_back(*this, lasers[eyes.size()], eye, HitType{static_cast<int>(eyes.size()) + 3});
        const ZombiePart part = eyes.back().Part->part;
        _weakpoints[part] = std::make_shared<WeakPointsV2>(*this, weakpointUI, 3.0f);
    }
}

void ZombieRipperBoss::Despawn(bool force) {
    ZombieRipperBase::Despawn(force);
    for (EyeControl& eye : eyes) eye.HideDeathFx();
}

void ZombieRipperBoss::ZombieUpdate() {
    const float step = Time::Delta();
    for (StoneControl& stone : stoneTFs) UpdateStone(stone, step);
    if (DSystem::instance()->IsGameEnd()) return SilenceEyes();
    movementTime += step;
    idleBehitTimer -= step;
    ZombieRipperBase::ZombieUpdate();
    UpdateLasers(step);
}

void ZombieRipperBoss::OnLateFrame() {
    ZombieRipperBase::OnLateFrame();
    if (IsActing())
        for (EyeControl& eye : eyes) eye.LateUpdate();
}

// ---- His states. He wanders in that of the howl.

void ZombieRipperBoss::InitStateMachine() {
    ZombieRipperBase::InitStateMachine();
    sm->RegisterState(ZombieState::Howl, this, &ZombieRipperBoss::StateWander);
}

void ZombieRipperBoss::TriggerAnimator(ZombieState state) {
    ZombieRipperBase::TriggerAnimator(state);
    if (state == ZombieState::Attack) animator->SetInt("AttackType", static_cast<int>(attackType));
    if (state == ZombieState::Howl) animator->SetBool("Wander", true);
}

float ZombieRipperBoss::DistanceToPlayer() const {
    return Distance(Position(), DSystem::instance()->player->Position());
}

void ZombieRipperBoss::StateAppear(StateMachine& machine, Phase phase) {
    if (phase == Phase::Update) {
        if (CheckAnimState(ZombieState::Move)) Trigger(ZombieState::Move);
        return;
    }
    if (phase == Phase::Enter) {
        originPos = Position();
        const PlayerRef& player = DSystem::instance()->player;
        const float middle = (player->minimumX + player->maximumX) / 2;
        SetTurn(engine::Rotation::Look(-engine::Rotation::Euler(0, middle, 0).Forward()));
        for (const ObjectRef& effect : stoneFxs) effect->SetActive(true);
        for (const StoneControl& stone : stoneTFs) stone.trailFx->SetActive(true);
    } else {
        movementTime = 0;
    }
    ZombieRipperBase::StateAppear(machine, phase);
}

void ZombieRipperBoss::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) RemoveDisabledFxs();
    if (phase != Phase::Update || beLocked) return;
    RotateTowardsPlayer(Time::Delta());
    if (isBehit) return;
    if (HasLivingTarget() && CanAttackPlayer()) return OnAttackPlayer();
    if (OnOtherIdleState()) return;
    isNavMoving = false;
    ResumeNavigation();
    Trigger(ZombieState::Move);
}

bool ZombieRipperBoss::OnOtherIdleState() {
    if (DistanceToPlayer() >= WanderMinRange) return false;
    TriggerWander();
    return true;
}

void ZombieRipperBoss::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        moveDelay = 0.001f;
        return RemoveDisabledFxs();
    }
    if (phase == Phase::Exit) return PauseNavigation();
    if (beLocked) return Trigger(ZombieState::Idle);
    if (!HasLivingTarget()) FindTargetPlayer();
    RotateTowardsPlayer(Time::Delta());
    if (CanAttackPlayer()) return OnAttackPlayer();
    if (!IsIn(ZombieState::Move)) return;
    if (moveDelay > 0) {
        if ((moveDelay -= Time::Delta()) <= 0) SetOut();
    } else if (IsSafeToChangeState() && IsStopable(Time::Delta())) {
        WaitOtherZombies();
    } else {
        UpdateNavigation(false, Time::Delta());
    }
}

void ZombieRipperBoss::StateWander(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        PauseNavigation();
        RemoveDisabledFxs();
    }
    if (phase == Phase::Update && CanAttackPlayer()) OnAttackPlayer();
}

// His explorer goes back to where he came in.
void ZombieRipperBoss::SetupDestPoint() {
    if (wanderPoint || !navAgent) return;
    wanderPoint = originPos;
    ResumeNavigation();
    PutExplorerOnBody();
    navAgent->SetDestination(originPos);
}

// ---- His attacks

bool ZombieRipperBoss::CanAttackPlayer() {
    if (!IsSafeToChangeState()) return false;
    if (!hasCrit && (CurTotalHP() < 0.2 * totalHP || GetAliveEyes() <= 2) && HasStone()) {
        hasCrit = isInCritAtk = true;
        attackType = AttackType::Crit;
    } else if (movementTime > IntervalTimeForAtk) {
        attackType = AttackType::Normal;
    } else {
        if (DistanceToPlayer() < WanderMinRange) TriggerWander();
        return false;
    }
    movementTime = 0;
    return true;
}

void ZombieRipperBoss::StateAttack(StateMachine& machine, Phase phase) {
    if (phase == Phase::Update) return UpdateAttack(machine);
    SetupTransition();
    if (phase == Phase::Exit) {
        attackTimer = movementTime = 0;
        wanderPoint.reset();
        if (!IsInAttack() && !isInCritAtk) animator->ResetTrigger("Attack");
    } else if (!IsInAttack()) {
        isFacingPlayer = false;
        animator->SetBool("FacePlayer", false);
    }
}

void ZombieRipperBoss::UpdateAttack(StateMachine& machine) {
    if (RotateTowardsPlayer(Time::Delta()) && !isFacingPlayer) {
        isFacingPlayer = true;
        animator->SetBool("FacePlayer", true);
        ResetMove();
        SetupForAttack();
    }
    if (InTransition() || !isFacingPlayer) return;
    if (CheckAnimState(ZombieState::Idle))
        machine.SwitchState(ZombieState::Idle);
    else if (!IsInAttack() && !isInCritAtk && !OnOtherIdleState() && CheckAnimState(ZombieState::Move))
        Trigger(ZombieState::Move);
}

void ZombieRipperBoss::StateBeHit(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) beHitTimer = 1;
    if (phase == Phase::Exit) isBehit = false;
    if (phase != Phase::Update || (beHitTimer -= Time::Delta()) >= 0) return;
    if (IsInAttack())
        machine.SwitchState(ZombieState::Attack);
    else if (!OnOtherIdleState() && (CheckAnimState(ZombieState::Move) || CheckAnimState(ZombieState::Idle)) &&
             HasPlayedThrough())
        Trigger(ZombieState::Move);
}

// ---- His end

void ZombieRipperBoss::StateDead(StateMachine& machine, Phase phase) {
    if (phase != Phase::Enter) return;
    animator->SetFloat("HitType", 0);
    SilenceEyes();
    ZombieRipperBase::StateDead(machine, phase);
    BossFrame::Fall(*this, kEnd);
}

void ZombieRipperBoss::ShowDeadFX() {
    deadFx->SetActive(true);
    PlaySound(bodyExplosionSound);
}

}  // namespace Orvale
