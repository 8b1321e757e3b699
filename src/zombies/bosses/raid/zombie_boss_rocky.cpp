#include "zombies/bosses/raid/zombie_boss_rocky.h"

#include <cmath>

#include "liveops/raid_boss/raid_boss_controller.h"

namespace Orvale {

DESCRIBE(ZombieBossRocky, bigStones, smallStones, smallStonesLeft, PrepareStone, AttackDone,
         CheckAndRemoveUnthrownStones)

double ZombieBossRocky::StoneHealth(double share) const {
    return RaidBossController::IsInBattle() ? std::trunc(rightAimBoss * share) : 0;
}

void ZombieBossRocky::PrepareStone(int side) {
    const bool isBig = curAttackType == AnimAttackType::Gun1;
    inHand = isBig ? &bigStones : side == 1 ? &smallStones : &smallStonesLeft;
    inHand->Take(*this, StoneHealth(isBig ? 1 : 0.5));
}

void ZombieBossRocky::AttackDone() {
    if (isDead()) return;
    if (curAttackType == AnimAttackType::Knife1 || curAttackType == AnimAttackType::Knife2)
        StrikeTarget();
    else if (inHand)
        std::exchange(inHand, nullptr)->Throw(*this);
    hasAttackPlayer = false;
}

void ZombieBossRocky::CheckAndRemoveUnthrownStones() {
    if (inHand) std::exchange(inHand, nullptr)->Drop();
}

void ZombieBossRocky::DestroyAllStones() {
    inHand = nullptr;
    for (ThrownRing* stones : {&bigStones, &smallStones, &smallStonesLeft}) stones->HideAll();
}

void ZombieBossRocky::StateAttack(StateMachine& machine, Phase phase) {
    ZombieWalkRaidboss::StateAttack(machine, phase);
    if (phase == Phase::Exit) CheckAndRemoveUnthrownStones();
}

void ZombieBossRocky::StateDead(StateMachine& machine, Phase phase) {
    ZombieWalkRaidboss::StateDead(machine, phase);
    if (phase == Phase::Enter) DestroyAllStones();
}

// ---- Slower, with all that he throws

void ZombieBossRocky::SetSlowMotion(float speed) {
    ZombieWalkRaidboss::SetSlowMotion(speed);
    for (ThrownRing* stones : {&bigStones, &smallStones, &smallStonesLeft}) stones->SlowMotion(speed);
}

void ZombieBossRocky::ResumeSlowMotion() {
    ZombieWalkRaidboss::ResumeSlowMotion();
    for (ThrownRing* stones : {&bigStones, &smallStones, &smallStonesLeft}) stones->SlowMotion(1);
}

}  // namespace Orvale
