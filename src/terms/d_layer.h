#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// The physics layers that code uses by name. Ground stops shots and hides enemies. DynamicObject is for
// props. StaticObject only keeps walkers away. Fence is for obstacles that enemies break down. Bip holds the
// bones of enemies, and Equipment their gear. Nothing is on the layer DirtyObject.
DESCRIBED_ENUM(DLayer, int, Default = 0, NavMesh = 3, Water = 4, UI = 8, StaticObject = 9, DynamicObject = 10,
               Fence = 11, Zombie = 12, Bullet = 13, Ground = 14, Equipment = 15, Bip = 16, ZombiePart = 17,
               Consumable = 18, Window = 25, Player = 29, DirtyObject = 30, UILoading = 31)

}  // namespace Orvale
