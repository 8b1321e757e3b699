#include "player/input_manager.h"

#include "engine/render/display.h"
#include "game/d_system.h"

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
    else if (DSystem::instance() && DSystem::instance()->player)
        SetPlayer(*DSystem::instance()->player);
}

}  // namespace Orvale
