#include "battle/level/fast_collider_wall_group.h"

#include "game/d_system.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(FastColliderWallGroup)

void FastColliderWallGroup::InitMe() {
    Object().SetParent(&DSystem::instance()->zombilePool->Object());
    fastcollider = Object().GetAllBelow<FastCollider>();
    for (const auto& wall : fastcollider) wall->isWall = true;
}

}  // namespace Orvale
