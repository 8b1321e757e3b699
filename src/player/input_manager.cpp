#include "player/input_manager.h"

#include "engine/render/display.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(InputManager, player)

void InputManager::SetPlayer(PlayerController& next) {
    playerController = next;
    player = next.Object();
}

void InputManager::OnSceneStart() {
    dpi = engine::Display::DotsPerInch() < 10 ? 300 : engine::Display::DotsPerInch();
    smoothType = SmoothType::SMOOTH_TYPE_1;
    if (player)
        playerController = player->Get<PlayerController>();
    else if (GameHub::instance() && GameHub::instance()->player)
        SetPlayer(*GameHub::instance()->player);
}

}  // namespace Orvale
