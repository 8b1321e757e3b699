#include "battle/level/fast_collider_wall_group.h"

#include "game/game_hub.h"
#include "loading/loading_manager.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

DESCRIBE(FastColliderWallGroup)

void FastColliderWallGroup::InitMe() {
    // ZombiePoolManager searches for fast colliders below its own object, so the walls are moved there.
    Object().SetParent(&GameHub::instance()->zombilePool->Object());
    fastcollider = Object().GetAllBelow<FastCollider>();
    for (const auto& wall : fastcollider) wall->isWall = true;
    LoadingManager::LoadingSceneStart().Add(this, &FastColliderWallGroup::LoadingSceneStart);
}

void FastColliderWallGroup::LoadingSceneStart() {
    LoadingManager::LoadingSceneStart().Remove(this, &FastColliderWallGroup::LoadingSceneStart);
    Object().DestroyNow();
}

}  // namespace Orvale
