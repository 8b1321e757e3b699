#include "ui/parts/back_hw_ugui.h"

#include "game/game_hub.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/parts/back_hw_mine.h"

namespace Orvale {

DESCRIBE(BackHWUGUI, viewLayerType, BackUGUI)

namespace {

bool PopupWantsBackKey() {
    const auto popup = PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost);
    const auto itsKey = popup ? popup->Object().GetBelow<BackHWUGUI>() : nullptr;
    return itsKey && itsKey->IsEnabled();
}

}  // namespace

void BackHWUGUI::OnFrame() {
    if (!BackHWMine::IsBackKeyDown() || !GameHub::instance()->listBtnBack.empty()) return;
    if (viewLayerType == ViewLayerType::Main && PopupWantsBackKey()) return;
    if (BackHWMine::TakeBackKey()) BackUGUI();
}

void BackHWUGUI::BackUGUI() {
    if (!isEnabled) return;
    if (EventShortTimeController::IsHaveBackkey())
        EventShortTimeController::OnBackUGUI(viewLayerType);
    else
        GUIManager::instance()->BackHandle(viewLayerType);
}

}  // namespace Orvale
