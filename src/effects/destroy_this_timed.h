#pragma once

#include "engine/core/event.h"
#include "engine/scene/spawn_pool.h"

namespace Orvale {

// Gives its object back to the object's pool after `destroyTime` seconds. The time starts anew each time the
// object is switched on. If the object has a target, it also goes back as soon as the target is switched off.
class DestroyThisTimed : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Replaces the remaining time. When the new time is over, the object goes to the pool of effects,
    // whatever `spawnPool` says, and `onDestroyed` isn't raised.
    void ChangeDestroyTime(float seconds);
    void SetTarget(engine::Ref<engine::SceneObject> next) { target = std::move(next); }

    engine::Ref<engine::SpawnPool> spawnPool;  // the object's pool; if it is absent, the pool of effects
    engine::Event<> onDestroyed;               // also raised when the object only goes back to its pool
    // With `outControl`, the object goes back at this time, in milliseconds since the beginning of 2011 (see
    // DUtil::GetNumberOfMiliSecondsFromMilestone).
    std::int64_t timeDestroy = 0;

private:
    void OnEnable() override;
    void OnFrame() override;
    engine::Routine<> GoBackAfter(float seconds);
    void DeSpawn();  // gives the object back, or destroys it if no pool has spawned it

    float destroyTime = 0;          // seconds
    float randomDestoryTimeBy = 0;  // seconds; a random time up to this is added to `destroyTime`
    bool useUnscaledTime = false;   // whether `destroyTime` is in real seconds, in spite of slow motion
    bool outControl = false;        // whether `timeDestroy` replaces `destroyTime`
    engine::Ref<engine::SceneObject> target;
    engine::RoutineHandle destroyCoroutine;  // waits for `destroyTime`
    engine::Subscription givingBack;         // waits for the time of ChangeDestroyTime
};

}  // namespace Orvale
