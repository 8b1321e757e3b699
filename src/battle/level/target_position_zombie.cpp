#include "battle/level/target_position_zombie.h"

#include "game/d_system.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(TargetPositionZombie)

void TargetPositionZombie::SetPos(engine::Vec3 place) {
    position = place;
    radius = DSystem::instance()->curSceneID == SceneID::Mall ? INCLINED_MAP_RADIUS : DEFAULT_MAP_RADIUS;
}

engine::Vec3 TargetPositionZombie::PlayerStartPos() const { return DSystem::instance()->player->Position(); }

void TargetPositionZombie::OnSceneStart() {
    OnFrame();
    playerStartPos = position;
}

void TargetPositionZombie::OnFrame() {
    const auto& player = DSystem::instance()->player;
    if (!player) return;
    position = player->Position() - kFeetToEye;
    SetPosition(position);
}

}  // namespace Orvale
