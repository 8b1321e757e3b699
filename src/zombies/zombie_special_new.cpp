#include "zombies/zombie_special_new.h"

#include "effects/effect_pool_manager.h"
#include "engine/animation/animator.h"

namespace Orvale {

DESCRIBE(ZombieSpecialNew, attackRange, hpObject, animatorPath)
DESCRIBE(BurstingZombie, boomExplore)

bool ZombieSpecialNew::IsTargetReached(bool raycast) {
    return attackRange > 0 ? curDistanceToTarget < attackRange : ZombieNormalNew::IsTargetReached(raycast);
}

void BurstingZombie::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    if (isDeadAlready) return;
    animator->SetEnabled(false);
    DeadEffect();
    DespawnNextFrame();
    StopAndDie(part, skill, strength, skillType);
}

void BurstingZombie::DeadEffect() {
    if (const auto burst = EffectPoolManager::instance()->SpawnEff(boomExplore))
        burst->SetPosition(Pelvis->Position());
}

void BurstingZombie::Splatter() {
    if (const auto splat = EffectPoolManager::instance()->SpawnEff("Effects/Ef_ZombieGeckoExplosion"))
        splat->SetPlace(Position(), Turn());
}

}  // namespace Orvale
