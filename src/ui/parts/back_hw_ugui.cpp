#include "ui/parts/back_hw_ugui.h"

#include "game/game_hub.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "ui/framework/view_manager.h"
#include "ui/gui_manager.h"
#include "ui/parts/back_hw_mine.h"

namespace Orvale {

DESCRIBE(BackHWUGUI, viewLayerType, BackUGUI)

namespace {

// Popups are on the layer Topmost, above the screens on the layer Main. If both could use the key, the popup
// closes.
bool PopupWantsBackKey() {
    const auto popup = PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost);
    const auto keyOfPopup = popup ? popup->Object().GetBelow<BackHWUGUI>() : nullptr;
    return keyOfPopup && keyOfPopup->IsEnabled();
}

}  // namespace

void BackHWUGUI::OnFrame() {
    if (!BackHWMine::IsBackKeyDown() || !GameHub::instance()->listBtnBack.empty()) return;
    if (viewLayerType == ViewLayerType::Main && PopupWantsBackKey()) return;
    if (BackHWMine::TakeBackKey()) BackUGUI();
}

// The Outbreak, an event, closes some of its screens itself.
void BackHWUGUI::BackUGUI() {
    if (!isEnabled) return;
    if (EventShortTimeController::IsHaveBackkey())
        EventShortTimeController::OnBackUGUI(viewLayerType);
    else
        GUIManager::instance()->BackHandle(viewLayerType);
}

}  // namespace Orvale
