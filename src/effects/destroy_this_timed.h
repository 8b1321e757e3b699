#pragma once

#include "engine/scene/spawn_pool.h"

namespace Orvale {

// Gives an effect back to its pool after a time.
class DestroyThisTimed : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SpawnPool> spawnPool;  // where it came from
};

}  // namespace Orvale
