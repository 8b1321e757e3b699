/*
 * Closes a popup and lets the queue move on. HideMe hides the object, clears the map's flag and
 * then pops the queue. The controller gets there through Hide, once the base class has done its
 * part.
 */
#include "unused/ui/host/dialog_daily_pack.h"

#include "ui/host/older_dialogs.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(DialogDailyPack, lbReceived, lbDayItem, lbAmount, icon, HideMe)
DESCRIBE(DialogDailyPackController)

void DialogDailyPack::HideMe() {
    Object().SetActive(false);
    ControlMapHelper::SetIsOpenningDailyPack(false);
    PopupController::Instance()->Pop(0.5f);
}

engine::Ref<engine::SceneObject> DialogDailyPackController::Init() {
    dialogDailyPack = OlderDialogs::Make<DialogDailyPack>(*this);
    return GuiController::Init();
}

void DialogDailyPackController::Hide(Params params) {
    // HideMe pops the queue on each call, so one Hide stands for one popup.
    GuiController::Hide(params);
    dialogDailyPack->HideMe();
}

}  // namespace Orvale
