/*
 * Puts up a dialog about two copies of the progress, and turns its load button into a state for
 * DSystem. The controller makes the dialog in Init and activates it in Show, before the base class
 * shows the screen. Both buttons end in HideMe, which also drops the cloud data.
 */
#include "unused/ui/host/compare_data_event.h"

#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "terms/shared_text.h"
#include "terms/sub_check_load_data_state.h"
#include "ui/d_message_box.h"
#include "ui/host/older_dialogs.h"

namespace Orvale {

DESCRIBE(CompareDataEvent, btnGroup, dataLines, labelSaveLoad, dataLocal, dataCloud, BtnSaveLoadClick,
         BtnCancelClick)
DESCRIBE(CompareDataController)

void CompareDataEvent::ShowMe() {
    Object().SetActive(true);
    btnGroup->SetActive(isInitialData);
    dataLines->SetActive(isInitialData);
}

void CompareDataEvent::HideMe() {
    isLoadCloud = isInitialData = false;
    cloudDataNode = {};
    Object().SetActive(false);
}

void CompareDataEvent::BtnSaveLoadClick() {
    DMessageBox::instance()->Show(DMessageType::Blank, DMessageBox::NoticeTitle(),
                                  DUtil::GetString(SharedText::kPleaseWait));
    // Only requests the load: no data is read here, and the dialog closes without waiting for a
    // result.
    DSystem::checkingLoadDataState() = SubCheckLoadDataState::CHECKLOADDATA_STATE_LOADDATA;
    HideMe();
}

engine::Ref<engine::SceneObject> CompareDataController::Init() {
    compareDataEvent = OlderDialogs::Make<CompareDataEvent>(*this);
    return GuiController::Init();
}

void CompareDataController::Show(Params params) {
    compareDataEvent->ShowMe();
    GuiController::Show(params);
}

}  // namespace Orvale
