#include "battle/level/point_stand_on_scene.h"

#include <algorithm>

#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(PointStandOnScene, arrPointStand, maxLine, maxColum, defaultLine, defaultColum, Replay)

engine::Vec3 PointStandOnScene::GetPosStandByIndex(int line, int colum) const {
    const int lineInGrid = std::min(line, maxLine - 1), columInGrid = std::min(colum, maxColum - 1);
    return arrPointStand.at(lineInGrid * maxColum + columInGrid)->Position();
}

// Replays nothing, and doesn't move the player: from now on he counts as standing at the default place.
void PointStandOnScene::Replay() {
    GameHub::instance()->player->SetDefaultStandPos(defaultLine, defaultColum);
}

}  // namespace Orvale
