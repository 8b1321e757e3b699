#include "effects/destroy_this_timed.h"

#include "effects/effect_pool_manager.h"

namespace Orvale {

DESCRIBE(DestroyThisTimed, spawnPool, useUnscaledTime)

void DestroyThisTimed::ChangeDestroyTime(float seconds) {
    EffectPoolManager& effects = *EffectPoolManager::instance();
    givingBack.Dispose();
    givingBack = useUnscaledTime ? effects.DeSpawnEffByUnscaledTime(Object(), seconds)
                                 : effects.DeSpawnEffByTime(Object(), seconds);
}

}  // namespace Orvale
