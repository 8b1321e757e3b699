#include "effects/destroy_this_timed.h"

#include "core/util/dates.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"

namespace Orvale {

using namespace engine;

DESCRIBE(DestroyThisTimed, spawnPool, destroyTime, randomDestoryTimeBy, useUnscaledTime, outControl, target)

void DestroyThisTimed::OnEnable() {
    if (outControl) return;
    const float extraTime = randomDestoryTimeBy > 0 ? Random::Range(0.0f, randomDestoryTimeBy) : 0;
    destroyCoroutine = StartRoutine(GoBackAfter(destroyTime + extraTime));
}

Routine<> DestroyThisTimed::GoBackAfter(float seconds) {
    if (useUnscaledTime)
        co_await RealSeconds(seconds);
    else
        co_await Seconds(seconds);
    DeSpawn();
}

void DestroyThisTimed::OnFrame() {
    const bool isTimeOver = outControl && DUtil::GetNumberOfMiliSecondsFromMilestone() > timeDestroy;
    const bool isTargetGone = target && !target->IsActive();
    if (isTimeOver || isTargetGone) DeSpawn();
}

void DestroyThisTimed::DeSpawn() {
    SpawnPool& pool = spawnPool ? *spawnPool : EffectPoolManager::instance()->pool();
    if (pool.IsSpawned(Object())) {
        Object().SetParent(&pool.Object());
        pool.GiveBack(Object());
    } else {
        Object().Destroy();
    }
    target = nullptr;
    onDestroyed.Raise();
}

void DestroyThisTimed::ChangeDestroyTime(float seconds) {
    EffectPoolManager& effects = *EffectPoolManager::instance();
    destroyCoroutine.Stop();
    givingBack.Dispose();
    givingBack = useUnscaledTime ? effects.DeSpawnEffByUnscaledTime(Object(), seconds)
                                 : effects.DeSpawnEffByTime(Object(), seconds);
}

}  // namespace Orvale
