#pragma once

#include <vector>

#include "battle/fast_collider.h"
#include "core/singleton_mono.h"

namespace Orvale {

// The fast colliders of a map's walls: simple shapes that only shots can hit (see fast_collider.h). During
// the battle they hang below the enemy pool's object.
class FastColliderWallGroup : public SingletonMono<FastColliderWallGroup> {
    DESCRIBED(SingletonMono)
public:
    void InitMe();             // called while the battle loads
    void LoadingSceneStart();  // destroys the walls when the next scene loads

    std::vector<engine::Ref<FastCollider>> fastcollider;
};

}  // namespace Orvale
