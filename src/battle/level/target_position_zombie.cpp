#include "battle/level/target_position_zombie.h"

#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(TargetPositionZombie)

// `position` only keeps this place until the next frame, in which OnFrame takes the player's position again.
void TargetPositionZombie::SetPos(engine::Vec3 place) {
    position = place;
    radius = GameHub::instance()->curSceneID == SceneID::Mall ? INCLINED_MAP_RADIUS : DEFAULT_MAP_RADIUS;
}

engine::Vec3 TargetPositionZombie::PlayerStartPos() const { return GameHub::instance()->player->Position(); }

void TargetPositionZombie::OnSceneStart() {
    OnFrame();
    playerStartPos = position;
}

void TargetPositionZombie::OnFrame() {
    const auto& player = GameHub::instance()->player;
    if (!player) return;
    position = player->Position() - kFeetToEye;
    SetPosition(position);
}

}  // namespace Orvale
