/*
 * Picks points on the way to a target: each request takes the other of two paths and keeps the
 * points that are nearer than the asker.
 */
#include "unused/debug/dummy_target.h"

#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(DummyTarget, radius)
DESCRIBE(DummyTargetManager, listDummyPath1, listDummyPath2, bossArea)
DESCRIBE(DebugBattle, Record)
DESCRIBE(DebugMission, Record, Records)

float DummyTarget::GetValueDistanceToPlayer(const engine::SceneObject& player) const {
    const engine::Vec3 way = Position() - player.Position();
    return Dot(way, way);
}

float DummyTarget::RandomDistance() const { return GameHub::instance()->random.Range(0.0f, 1.0f) * radius; }

DummyTargetManager::Path DummyTargetManager::getListTarget(const engine::SceneObject& current,
                                                           const engine::SceneObject& playerTarget) {
    // Switches before it picks, so the first call gives path 2 and the next path 1.
    currPath = currPath == 1 ? 2 : 1;
    // A copy, so the stored path stays whole.
    Path path = currPath == 1 ? listDummyPath1 : listDummyPath2;
    const engine::Vec3 way = current.Position() - playerTarget.Position();
    std::erase_if(path, [&](const auto& point) {
        // Both sides are squared: with the asker 5 away (25), a point 4 away (16) stays and one 5
        // away goes.
        return point->GetValueDistanceToPlayer(playerTarget) >= Dot(way, way);
    });
    return path;
}

}  // namespace Orvale
