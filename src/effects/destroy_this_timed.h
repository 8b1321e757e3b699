#pragma once

#include "engine/core/event.h"
#include "engine/scene/spawn_pool.h"

namespace Orvale {

// Gives its object back to its pool after a time, anew each time it is switched on, and earlier once its
// target has been switched off.
class DestroyThisTimed : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ChangeDestroyTime(float seconds);  // it goes back to the pool of effects so long from now
    void SetTarget(engine::Ref<engine::SceneObject> next) { target = std::move(next); }

    engine::Ref<engine::SpawnPool> spawnPool;  // where it came from; by default the pool of effects
    engine::Event<> onDestroyed;
    std::int64_t timeDestroy = 0;  // under outside control: when it goes, in the game's milliseconds

private:
    void OnEnable() override;
    void OnFrame() override;
    engine::Routine<> GoBackAfter(float seconds);
    void DeSpawn();

    float destroyTime = 0, randomDestoryTimeBy = 0;  // and up to so much more
    bool useUnscaledTime = false, outControl = false;
    engine::Ref<engine::SceneObject> target;
    engine::RoutineHandle destroyCoroutine;
    engine::Subscription givingBack;
};

}  // namespace Orvale
