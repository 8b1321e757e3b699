#pragma once

#include "engine/scene/component.h"
#include "skills/frame/i_zombie_object_blocker.h"

namespace Orvale {

// A trigger around a thing that protects the player, such as a wall of wind. Things that enemies throw
// ask this component whether they are stopped here.
class ZombieObjectBlocker : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(BlockerType, int, Destroy = 0)

    bool IsHit(engine::Vec3 point) const;  // true if the thing stops what comes from `point`

    engine::Ref<engine::Component> target;    // the IZombieObjectBlocker that IsHit asks
    BlockerType Type = BlockerType::Destroy;  // the only type: what is stopped is destroyed
};

}  // namespace Orvale
