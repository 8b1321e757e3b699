#pragma once

#include "zombies/bosses/raid/zombie_walk_raidboss.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// The squad raid's giant. From afar he throws a rock, or small stones while his armour grows again.
class ZombieBossRocky : public ZombieWalkRaidboss {
    DESCRIBED(ZombieWalkRaidboss)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RockyRaidboss; }

    void AttackDone() override;
    void DestroyAllStones() override;
    void SetSlowMotion(float speed) override;
    void ResumeSlowMotion() override;

private:
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void PrepareStone(int side);  // 1: the right hand
    void CheckAndRemoveUnthrownStones();
    double StoneHealth(double share) const;

    ThrownRing bigStones, smallStones, smallStonesLeft;
    ThrownRing* inHand = nullptr;
};

}  // namespace Orvale
