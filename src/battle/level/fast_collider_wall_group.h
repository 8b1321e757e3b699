#pragma once

#include <vector>

#include "battle/fast_collider.h"
#include "core/singleton_mono.h"

namespace Orvale {

// The fast colliders of a map's walls. They join those of the enemies, below the pool.
class FastColliderWallGroup : public SingletonMono<FastColliderWallGroup> {
    DESCRIBED(SingletonMono)
public:
    void InitMe();
    void LoadingSceneStart();  // they go with their battle

    std::vector<engine::Ref<FastCollider>> fastcollider;
};

}  // namespace Orvale
