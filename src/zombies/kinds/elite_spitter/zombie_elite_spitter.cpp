#include "zombies/kinds/elite_spitter/zombie_elite_spitter.h"

#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "zombies/behaviours/zombie_state_behaviour.h"

namespace Orvale {

using engine::Time;

// An elite spitter who is slowed to less than this part of his usual speed stops breathing fire.
constexpr float kTooSlowToBreathe = 0.15f;

// The values of the animator's parameter "HitType".
constexpr int kHitAtHead = 0, kHitAtBody = 1, kHitBySkill = 2;

DESCRIBE(ZombieEliteSpitter, attackRange, angryDuration, attackDuration, cancelAttackHPPercent, smokeL,
         smokeR, flameFire, StartAttack)

// Leads him back to the idle state when the clip of his reaction to a skill ends. His state machine has no
// state for this reaction, so it can't do that by itself.
class OnEliteSpitterBehitSkill : public ZombieStateBehaviour<ZombieEliteSpitter> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalizedTime)) zombie->Trigger(ZombieState::Idle);
    }

    float normalizedTime = 0.9f;  // the part of the clip after which he goes on
};
DESCRIBE(OnEliteSpitterBehitSkill, normalizedTime)

void ZombieEliteSpitter::Enter(AppearanceType appType) {
    life = {.cancelAttackHP = CurTotalHP() * cancelAttackHPPercent};
    ZombieWalkMinion::Enter(appType);
}

void ZombieEliteSpitter::InitStateMachine() {
    ZombieWalkMinion::InitStateMachine();
    sm->RegisterState(ZombieState::Howl, this, &ZombieEliteSpitter::StateAngry);
}

void ZombieEliteSpitter::OnStateChangeHandler(StateMachine&) {
    if (!IsIn(ZombieState::Howl)) StopAngry();
    if (!IsIn(ZombieState::Attack)) StopAttack();
}

// ---- His rage and his breath. In the rage he stands and smokes for some seconds. It is the state `Howl` of
// his state machine, and comes once in a life, before his first breath of fire.

void ZombieEliteSpitter::StateAngry(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        life.angryTime = angryDuration;
        StartAngry();
    } else if (phase == Phase::Update) {
        life.angryTime -= Time::Delta();
        if (life.angryTime > 0) return;
        life.wasAngry = true;
        Trigger(ZombieState::Attack);
    }
}

void ZombieEliteSpitter::StartAngry() {
    smokeL->Play();
    smokeR->Play();
    Play("StartAngry", /*loop=*/true);
}

void ZombieEliteSpitter::StopAngry() {
    smokeL->Stop();
    smokeR->Stop();
    StopSound("StartAngry", /*fadeDuration=*/0);
}

void ZombieEliteSpitter::StateAttack(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateAttack(machine, phase);
    if (phase == Phase::Enter) {
        life.canAttack = true;
        SetTurn(engine::Rotation::Look(GetHorizontalDir(GetTargetPosition())));
        Play("StartAttack", /*loop=*/false);
    } else if (phase == Phase::Update && life.attackTime > 0) {
        life.attackTime -= Time::Delta();
        if (life.attackTime <= 0 || animSpeed < kTooSlowToBreathe) Trigger(ZombieState::Idle);
    }
}

void ZombieEliteSpitter::StartAttack() {
    if (!life.canAttack) return;
    life.canAttack = false;
    life.attackTime = attackDuration;
    flameFire->Play();
    Play("LoopAttack", /*loop=*/true);
    burning = StartRoutine(Burn());
}

// Hurts the player once a second while the flame burns. In its last half second the flame hurts no more.
engine::Routine<> ZombieEliteSpitter::Burn() {
    while (life.attackTime > 0.5f) {
        AttackDone();
        co_await engine::Seconds(1);
    }
}

void ZombieEliteSpitter::StopAttack() {
    life.canAttack = false;
    life.attackTime = 0;
    flameFire->Stop();
    StopSound("LoopAttack", /*fadeDuration=*/0);
    burning.Stop();
}

// ---- Hits

void ZombieEliteSpitter::OnBeHit(ZombiePart part, Vec3, double damage) {
    life.receivedDamage += damage;
    if (isBehit || !CanFlinch() || !CanCancelAttack()) return;  // `isBehit`: he is flinching already
    life.behitPart = part;
    life.receivedDamage = 0;
    Flinch();
}

// After a flinch he pauses before his next breath. He doesn't pause before his rage.
void ZombieEliteSpitter::StateBeHit(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateBeHit(machine, phase);
    if (phase != Phase::Exit) return;
    const float pause = static_cast<float>(zombieConfig->attackSpeed) / 1000;  // the row has milliseconds
    life.delayAttackTime = CanAttackPlayer() && life.wasAngry ? pause : 0;
}

bool ZombieEliteSpitter::RestsInIdle() {
    if (life.delayAttackTime <= 0) return false;
    life.delayAttackTime -= Time::Delta();
    return true;
}

// Plays his reaction to a skill. The state machine stays in its state until OnEliteSpitterBehitSkill ends the
// clip.
void ZombieEliteSpitter::PlayAnimBehitNoneCutStateBehit(ZombiePart, AnimSkill skill) {
    using enum AnimSkill;
    constexpr int kClipsOnFire = 3;
    if (isDead() || !CanFlinch()) return;
    BehitSkillType reaction = BehitSkillType::Normal;
    if (IsOneOf(skill, {OnFire1, OnFire2, OnFire3})) reaction = BehitSkillType::Fire;
    if (IsOneOf(skill, {Lightning, Electric})) reaction = BehitSkillType::Lightning;
    animator->SetTrigger("Behit");
    animator->SetInt("HitType", kHitBySkill);
    if (reaction == BehitSkillType::Fire)
        animator->SetFloat("BehitType", static_cast<float>(engine::Random::Range(0, kClipsOnFire)));
    animator->SetFloat("BehitSkillType", static_cast<float>(reaction));
}

void ZombieEliteSpitter::LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                                              const ObjectRef& stunEffect) {
    if (CanFlinch()) Trigger(ZombieState::Idle);  // CanFlinch is false in a jump, which he first ends
    ZombieWalkMinion::LockZombieInDuration(seconds, std::move(callback), useStun, stunEffect);
}

// ---- His animator

void ZombieEliteSpitter::TriggerAnimator(ZombieState state) {
    ZombieWalkMinion::TriggerAnimator(state);
    if (state == ZombieState::Howl) animator->SetTrigger("Angry");
}

void ZombieEliteSpitter::TriggerMove() { animator->SetTrigger("Walk"); }

void ZombieEliteSpitter::TriggerBehit() {
    animator->SetTrigger("Behit");
    animator->SetInt("HitType", life.behitPart == ZombiePart::Head ? kHitAtHead : kHitAtBody);
}

}  // namespace Orvale
