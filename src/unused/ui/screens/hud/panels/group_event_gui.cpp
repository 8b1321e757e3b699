/*
 * Closes the map's event list and brings back the main menu. GroupEventController runs HideMe
 * before the base Hide, and HideMe can also be called by itself.
 */
#include "unused/ui/screens/hud/panels/group_event_gui.h"

#include "game/game_hub.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(GroupEventGui, container, HideMe)
DESCRIBE(GroupEventController)
DESCRIBE(EventGroupItem)

void GroupEventGui::OnEnable() { ControlMapHelper::SetMapActive(true); }

void GroupEventGui::HideMe() {
    *IsShowing = false;
    ControlMapHelper::UpdateCountFrameClick();
    GuiManager::instance()->HideHide(&Object());
    ControlMapHelper::ToggleMainMenu(true);
    GameHub& game = *GameHub::instance();
    // Only the list's own state is cleared; any other sub-state is left as it is.
    if (game.subMapState() == SubMapState::MAP_STATE_GROUP_EVENT)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void GroupEventController::Hide(Params params) {
    guiObject->Get<GroupEventGui>()->HideMe();
    GuiController::Hide(params);
}

}  // namespace Orvale
