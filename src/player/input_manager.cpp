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
    constexpr float kLeastDpi = 10, kUsualDpi = 300;  // a screen that doesn't tell its density reports 0
    const float reportedDpi = engine::Display::DotsPerInch();
    dpi = reportedDpi < kLeastDpi ? kUsualDpi : reportedDpi;
    smoothType = SmoothType::SMOOTH_TYPE_1;  // has no effect: nothing reads `smoothType`
    if (player)
        playerController = player->Get<PlayerController>();
    else if (GameHub::instance() && GameHub::instance()->player)
        SetPlayer(*GameHub::instance()->player);
}

}  // namespace Orvale
