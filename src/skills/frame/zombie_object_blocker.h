#pragma once

#include "engine/scene/component.h"
#include "skills/frame/i_zombie_object_blocker.h"

namespace Orvale {

// A trigger that asks a skill whether it stops what is thrown through it.
class ZombieObjectBlocker : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(BlockerType, int, Destroy = 0)

    bool IsHit(engine::Vec3 point) const;

    engine::Ref<engine::Component> target;
    BlockerType Type = BlockerType::Destroy;
};

}  // namespace Orvale
