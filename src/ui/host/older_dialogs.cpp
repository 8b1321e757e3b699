#include "ui/host/older_dialogs.h"

#include "game/game_hub.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"

namespace Orvale {

void OlderDialogs::BackToBattle() {
    if (!GameHub::instance()->player) return;
    GuiManager::instance()->Show(GuiManager::instance()->mainUIController);
    GameHub::instance()->SwitchState(GameState::GAME_STATE_ACTION_PHRASE);  // the battle goes on
}

}  // namespace Orvale
