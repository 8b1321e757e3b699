#pragma once

#include "zombies/bosses/raid/zombie_walk_raidboss.h"

namespace Orvale {

// The squad raid's chief of police. From afar he strikes a player with lightning, or two who stand before him
// while his armour grows again.
class ZombieBossChief : public ZombieWalkRaidboss {
    DESCRIBED(ZombieWalkRaidboss)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::ChiefRaidboss; }

    void AttackDone() override;

private:
    void StateAttack(StateMachine& machine, Phase phase) override;
    void ShowFarAttackEffect();
    void ShowChargeEffect() { chargeEffect->SetActive(true); }
    void ShowCharge2Effect() { charge2Effect->SetActive(true); }
    void ShowMeleeTrailEffect() {}
    void StrikeRandomPlayers();
    void StrikeWithLightning(const engine::SceneObject& player);

    ObjectRef fireObject;  // whence the lightning comes
    ObjectRef melleeTrialEffect, chargeEffect, charge2Effect, attackFar1Effect, attackFar2Effect;
    std::string strEffectLighting = "Effects/EF_LightingEffect";
};

}  // namespace Orvale
