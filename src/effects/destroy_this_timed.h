#pragma once

#include "engine/scene/spawn_pool.h"

namespace Orvale {

// Lets an effect know the pool that it goes back to.
class DestroyThisTimed : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SpawnPool> spawnPool;  // where it came from
};

}  // namespace Orvale
