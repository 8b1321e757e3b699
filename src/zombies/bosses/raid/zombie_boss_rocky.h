#pragma once

#include "zombies/bosses/raid/zombie_walk_raidboss.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// The Rocky of the squad raid. From afar he throws a big stone. After a stun, while his armour grows again,
// he throws small stones instead.
class ZombieBossRocky : public ZombieWalkRaidboss {
    DESCRIBED(ZombieWalkRaidboss)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RockyRaidboss; }

    void AttackDone() override;  // called by an event in his clips
    void DestroyAllStones() override;
    void SetSlowMotion(float speed) override;
    void ResumeSlowMotion() override;

private:
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    // ---- Called by events in his clips
    // Takes a stone into his hand. For a small stone, `side` is 1 for his right hand, else his left hand.
    void PrepareStone(int side);
    void CheckAndRemoveUnthrownStones();  // drops a stone that he still holds

    double StoneHealth(double share) const;  // `share` of the health of a big stone

    ThrownRing bigStones, smallStones, smallStonesLeft;  // the last one is for his left hand
    ThrownRing* inHand = nullptr;                        // which of these three holds a stone now, or null
};

}  // namespace Orvale
