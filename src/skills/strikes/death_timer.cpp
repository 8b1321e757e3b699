/*
 * Spawns the timer's effect from the pool and hands out the component on it.
 */
#include "skills/strikes/death_timer.h"

#include "effects/effect_pool_manager.h"

namespace Orvale {

DESCRIBE(DeathTimer)

engine::Ref<DeathTimer> DeathTimer::CreateObject() {
    const auto made = EffectPoolManager::instance()->SpawnEff("Effects/EF_DeathTimer");
    // A failed spawn gives null, so callers must check before they call Init.
    return made ? made->Get<DeathTimer>() : nullptr;
}

}  // namespace Orvale
