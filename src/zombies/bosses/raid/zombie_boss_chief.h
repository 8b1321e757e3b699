#pragma once

#include "zombies/bosses/raid/zombie_walk_raidboss.h"

namespace Orvale {

// The Chief of the squad raid. Beside his blows he strikes with lightning: usually his target, but after a
// stun, while his armour grows again, up to two players who stand in front of him.
class ZombieBossChief : public ZombieWalkRaidboss {
    DESCRIBED(ZombieWalkRaidboss)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::ChiefRaidboss; }

    void AttackDone() override;  // called by an event in his clips

private:
    void StateAttack(StateMachine& machine, Phase phase) override;

    // ---- Called by events in his clips
    void ShowFarAttackEffect();
    void ShowChargeEffect() { chargeEffect->SetActive(true); }
    void ShowCharge2Effect() { charge2Effect->SetActive(true); }
    void ShowMeleeTrailEffect() {}  // does nothing, and none of his present clips calls it

    void StrikeRandomPlayers();
    void StrikeWithLightning(const engine::SceneObject& player);

    ObjectRef fireObject;  // where his lightning begins
    // The effects of his blows, of charging for lightning (twice), and of the lightning Gun1 and Gun2.
    ObjectRef melleeTrialEffect, chargeEffect, charge2Effect, attackFar1Effect, attackFar2Effect;
    std::string strEffectLighting = "Effects/EF_LightingEffect";
};

}  // namespace Orvale
