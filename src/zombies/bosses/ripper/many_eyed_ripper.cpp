/*
 * Runs the life of a boss with several eyes: the set-up of his eyes and stones, the states in
 * which he enters, walks, wanders, flinches and dies, and the work of each frame. BuildUpdateInit
 * starts a life and keeps the eyes that MakeEyes made in an earlier one. ZombieUpdate updates the
 * stones, then runs the base's update and last the beams. Walking and wandering both lead to
 * OnAttackPlayer as soon as CanAttackPlayer allows it.
 */
#include "zombies/bosses/ripper/many_eyed_ripper.h"

#include "engine/animation/animator.h"
#include "engine/audio/sound_clip.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/scene/tree_tools.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_string.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ManyEyedRipper, stoneTFs, stoneFxs, deadFx, deathEyeFxPrefab, chargedEyeFxPrefab, stoneBehitFx,
         weakpointUI, rageSound, wpExlosionSound, rightFootSound, leftFootSound, eyeDeadSound,
         bodyExplosionSound, stoneBehitSound, stone1OnPlayerSound, stone2OnPlayerSound, ShowDeadFX,
         ShotFirstStone, ShotSecondStone, TriggerWander, ResetEyeBlendType, SetRightEyeAnimReady,
         SetLeftEyeAnimReady, SetRightUpAnimReady, SetLeftUpAnimReady, SetRightDownAnimReady,
         SetLeftDownAnimReady, SetAllReady)

// ---- A life

void ManyEyedRipper::BuildUpdateInit() {
    ZombieRipperBase::BuildUpdateInit();
    navmeshAgentTypeId = kGiantAgent;
    // The same object can live more than once, so the health bars, animator flags, effects and
    // counters of the last life are cleared here.
    curHpEyeObj = curHpStoneObj = nullptr;
    animator->SetBool("Wander", false);
    animator->SetBool("IsDead", false);
    deadFx->SetActive(false);
    for (const ObjectRef& effect : stoneFxs) effect->SetActive(false);
    normalAttackCount = 0;
    movementTime = 0;
    BossFrame::Join(*this);

    MakeEyes();
    const int level = BossStringValue(ZOMBIE_TYPE(), BossStr::SubBossId);
    // This needs a loop of its own, because CountEyes below must already know which eyes he has.
    // With a totalHP of 600 and 4 of 6 eyes, each eye gets 150.
    for (EyeControl& eye : eyes) eye.isThere = HasEye(eye.hitType, level);
    for (EyeControl& eye : eyes) {
        if (eye.isThere)
            eye.Init(totalHP / CountEyes());
        else
            eye.Hide();
    }
    // StoneMaxHp also divides by CountEyes, so this must follow the choice of eyes. In the example
    // above a stone gets 0.5 * 600 / 4 = 75.
    for (StoneControl& stone : stoneTFs) stone.Init(StoneMaxHp());
    SetIsCharging(false);
}

// Makes an eye for each object that marks one on his model. In a later life he has them already.
void ManyEyedRipper::MakeEyes() {
    constexpr float kMarkerSize = 3;
    for (const ObjectRef& eye : GetAvailableFireTrans()) {
        // Ends the loop at once in a later life, and keeps the index into lasers in range if there
        // are more markers than lasers.
        if (eyes.size() == lasers.size()) return;
        // The order of the markers decides which eye is which: the third one gets the number of
        // RightEyeAttack plus 2.
        const int type = static_cast<int>(HitType::RightEyeAttack) + static_cast<int>(eyes.size());
        eyes.emplace_back(*this, lasers[eyes.size()], eye, HitType{type});
        const ZombiePart part = eyes.back().Part->part;
        _weakpoints[part] = std::make_shared<WeakPointsV2>(*this, weakpointUI, kMarkerSize);
    }
}

void ManyEyedRipper::HideLackingEyes(engine::SceneObject& figure, int bossLevel) const {
    // Counts through the markers in the same order as MakeEyes, but doesn't use `eyes`, so it also
    // works before his first life has begun.
    int type = static_cast<int>(HitType::RightEyeAttack);
    for (const ObjectRef& pupil : GetAvailableFireTrans()) {
        const bool hasEye = HasEye(HitType{type}, bossLevel);
        ++type;
        if (!hasEye) engine::FindNearestBelow(figure, pupil->Parent()->Name())->SetLocalScale({});
    }
}

void ManyEyedRipper::Despawn(bool force) {
    ZombieRipperBase::Despawn(force);
    for (EyeControl& eye : eyes) eye.HideDeathFx();
}

void ManyEyedRipper::ZombieUpdate() {
    const float step = Time::Delta();
    // Stands before the test for the game's end, so the stones are still updated when his states
    // and beams no longer are.
    for (StoneControl& stone : stoneTFs) UpdateStone(stone, step);
    if (GameHub::instance()->IsGameEnd()) return SilenceEyes();
    movementTime += step;
    ZombieRipperBase::ZombieUpdate();
    UpdateLasers(step);
}

// Fire and other lasting effects take his health without a hit, so his death is noticed here.
void ManyEyedRipper::CheckDead() {
    if (isDead() && !isDeadAlready && IsActing() && !isDespawned)
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    ZombieRipperBase::CheckDead();
}

void ManyEyedRipper::OnLateFrame() {
    ZombieRipperBase::OnLateFrame();
    if (IsActing())
        for (EyeControl& eye : eyes) eye.LateUpdate();
}

// ---- Their states. While they wander, they are in the state ZombieState::Howl.

void ManyEyedRipper::InitStateMachine() {
    ZombieRipperBase::InitStateMachine();
    sm->RegisterState(ZombieState::Howl, this, &ManyEyedRipper::StateWander);
}

void ManyEyedRipper::TriggerAnimator(ZombieState state) {
    ZombieRipperBase::TriggerAnimator(state);
    // This is a lasting flag and not a single signal. BuildUpdateInit clears it for the next life.
    if (state == ZombieState::Howl) animator->SetBool("Wander", true);
}

float ManyEyedRipper::DistanceToPlayer() const {
    return Distance(Position(), GameHub::instance()->player->Position());
}

void ManyEyedRipper::StateAppear(StateMachine& machine, Phase phase) {
    if (phase == Phase::Update) {
        // The animator decides when the entrance is over: he starts to walk once it has reached
        // its state for moving. The base's StateAppear gets only Enter and Exit from here.
        if (CheckAnimState(ZombieState::Move)) Trigger(ZombieState::Move);
        return;
    }
    if (phase == Phase::Enter) {
        originPos = Position();
        const PlayerRef& player = GameHub::instance()->player;
        // He faces the middle of the range in which the player can turn.
        const float middle = (player->minimumX + player->maximumX) / 2;
        // With limits of -30 and 50 the middle is 10. Forward at this angle points away from the
        // player, so the minus turns him to face the player.
        SetTurn(engine::Rotation::Look(-engine::Rotation::Euler(0, middle, 0).Forward()));
        for (const ObjectRef& effect : stoneFxs) effect->SetActive(true);
        for (const StoneControl& stone : stoneTFs) stone.trailFx->SetActive(true);
    } else {
        // ZombieUpdate has also counted the time of the entrance, which must not shorten the wait
        // for his first attack.
        movementTime = 0;
    }
    ZombieRipperBase::StateAppear(machine, phase);
}

// Near the player he wanders instead of walking on. Returns true if he does so now.
bool ManyEyedRipper::OnOtherIdleState() {
    if (DistanceToPlayer() >= WanderMinRange) return false;
    TriggerWander();
    return true;
}

void ManyEyedRipper::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        moveDelay = 0.001f;          // seconds; so he sets out in the next frame
        return RemoveDisabledFxs();  // the effects of eyes that were put out
    }
    if (phase == Phase::Exit) return PauseNavigation();
    if (beLocked) return Trigger(ZombieState::Idle);
    if (!HasLivingTarget()) FindTargetPlayer();
    RotateTowardsPlayer(Time::Delta());
    if (CanAttackPlayer()) return OnAttackPlayer();
    // If one of the calls above has changed his state, the steps below must not start the
    // navigation that Exit has paused.
    if (!IsIn(ZombieState::Move)) return;
    // SetOut runs once for each time he enters this state: a frame of 0.016 seconds takes the
    // delay from 0.001 to -0.015, and later frames go to the other branches.
    if (moveDelay > 0) {
        moveDelay -= Time::Delta();
        if (moveDelay <= 0) SetOut();
    } else if (IsSafeToChangeState() && IsStopable(Time::Delta())) {
        WaitOtherZombies();
    } else {
        UpdateNavigation(/*forceUpdate=*/false, Time::Delta());
    }
}

void ManyEyedRipper::StateWander(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        PauseNavigation();
        RemoveDisabledFxs();
    }
    // The distance isn't tested again here, so a player who moves beyond WanderMinRange doesn't by
    // himself make the boss walk again.
    if (phase == Phase::Update && CanAttackPlayer()) OnAttackPlayer();
}

void ManyEyedRipper::StateBeHit(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) beHitTimer = 1;
    if (phase == Phase::Exit) isBehit = false;
    if (phase != Phase::Update) return;
    beHitTimer -= Time::Delta();
    if (beHitTimer >= 0) return;
    // Comes before OnOtherIdleState, which would otherwise send him wandering near the player in
    // the middle of an attack.
    if (IsInAttack()) return machine.SwitchState(ZombieState::Attack);  // the attack goes on
    if (OnOtherIdleState()) return;
    const bool isClipOver =
        (CheckAnimState(ZombieState::Move) || CheckAnimState(ZombieState::Idle)) && HasPlayedThrough();
    if (isClipOver) Trigger(StateAfterHit());
}

// ---- Their end

void ManyEyedRipper::StateDead(StateMachine& machine, Phase phase) {
    if (phase != Phase::Enter) return;
    animator->SetFloat("HitType", 0);
    // Only Enter gets this far, so the eyes are silenced once, before the base begins his death.
    SilenceEyes();
    ZombieRipperBase::StateDead(machine, phase);
}

void ManyEyedRipper::ShowDeadFX() {
    deadFx->SetActive(!AutoDetectCountry::IsKR());  // players in South Korea see no gore
    PlaySound(bodyExplosionSound);
}

}  // namespace Orvale
