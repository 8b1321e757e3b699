#include "zombies/bosses/raid/zombie_boss_rocky.h"

#include <cmath>

#include "liveops/raid_boss/raid_boss_controller.h"

namespace Orvale {

DESCRIBE(ZombieBossRocky, bigStones, smallStones, smallStonesLeft, PrepareStone, AttackDone,
         CheckAndRemoveUnthrownStones)

// How much damage it takes to shoot a stone down. In spite of its name, `rightAimBoss` is this value for a
// big stone. Outside of the squad raid, any hit destroys a stone.
double ZombieBossRocky::StoneHealth(double share) const {
    return RaidBossController::IsInBattle() ? std::trunc(rightAimBoss * share) : 0;
}

// Gun1 is his attack with a big stone, Gun2 the one with small stones.
void ZombieBossRocky::PrepareStone(int side) {
    constexpr int kRight = 1;
    const bool isBig = curAttackType == AnimAttackType::Gun1;
    if (isBig)
        inHand = &bigStones;
    else
        inHand = side == kRight ? &smallStones : &smallStonesLeft;
    inHand->Take(*this, StoneHealth(isBig ? 1 : 0.5));
}

// His clip has reached the moment of the blow or of the throw. Knife1 and Knife2 are his blows.
void ZombieBossRocky::AttackDone() {
    if (isDead()) return;
    const bool isBlow = curAttackType == AnimAttackType::Knife1 || curAttackType == AnimAttackType::Knife2;
    if (isBlow) {
        StrikeTarget();
    } else if (inHand) {
        ThrownRing& stones = *std::exchange(inHand, nullptr);
        stones.Throw(*this);
    }
    hasAttackPlayer = false;
}

void ZombieBossRocky::CheckAndRemoveUnthrownStones() {
    if (!inHand) return;
    ThrownRing& stones = *std::exchange(inHand, nullptr);
    stones.Drop();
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

// ---- When he is slowed or stopped, his stones are, too

void ZombieBossRocky::SetSlowMotion(float speed) {
    ZombieWalkRaidboss::SetSlowMotion(speed);
    for (ThrownRing* stones : {&bigStones, &smallStones, &smallStonesLeft}) stones->SlowMotion(speed);
}

void ZombieBossRocky::ResumeSlowMotion() {
    ZombieWalkRaidboss::ResumeSlowMotion();
    for (ThrownRing* stones : {&bigStones, &smallStones, &smallStonesLeft}) stones->SlowMotion(1);
}

}  // namespace Orvale
