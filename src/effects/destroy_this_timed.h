#pragma once

#include "engine/core/event.h"
#include "engine/scene/spawn_pool.h"

namespace Orvale {

// Lets an effect know the pool that it goes back to.
class DestroyThisTimed : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ChangeDestroyTime(float seconds);  // it goes back to the pool of effects so long from now

    engine::Ref<engine::SpawnPool> spawnPool;  // where it came from

private:
    bool useUnscaledTime = false;
    engine::Subscription givingBack;
};

}  // namespace Orvale
