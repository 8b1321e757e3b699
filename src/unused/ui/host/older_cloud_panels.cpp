/*
 * Opens the screens for gift codes and for synced data through controllers, and runs a dialog
 * about signing in. Those two controllers make their screens in Init, so Show can use them
 * unchecked. The sign-in dialog sets its texts when the scene starts, counts each showing in the
 * saved game, and moves the popup queue on when it closes.
 */
#include "unused/ui/host/older_cloud_panels.h"

#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "meta/gift_code/gift_code_event.h"
#include "ui/host/older_dialogs.h"
#include "ui/popup_controller.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/settings/sync_data_gui.h"

namespace Orvale {

DESCRIBE(GiftCodeController)
DESCRIBE(SyncDataController)
DESCRIBE(GuiSyncDataController_Obsolete)
DESCRIBE(RemindLoginFB, _BaseDialog, LabelTittle, LabelYes, LabelNo, LabelDesc1, LabelDesc2, Show, hide)

engine::Ref<engine::SceneObject> GiftCodeController::Init() {
    giftcodeEvent = OlderDialogs::Make<GiftCodeEvent>(*this);
    return GuiController::Init();
}

void GiftCodeController::Show(Params params) {
    // The cast makes the name Show be looked up in View and not in GiftCodeEvent.
    static_cast<View&>(*giftcodeEvent).Show();
    GuiController::Show(params);
}

engine::Ref<engine::SceneObject> SyncDataController::Init() {
    syncData = OlderDialogs::Make<SyncDataGui>(*this);
    return GuiController::Init();
}

void SyncDataController::Show(Params params) {
    static_cast<View&>(*syncData).Show();
    syncData->ShowMe();
    GuiController::Show(params);
}

void RemindLoginFB::OnSceneStart() {
    // The label's present text is what gets looked up, and the result replaces it. A second run
    // would look up the result.
    LabelYes->SetText(DUtil::GetString(LabelYes->Text(), false));
    LabelNo->SetText(DUtil::GetString(LabelNo->Text(), false));
    LabelDesc1->SetTextId(5460);
    LabelDesc2->SetTextId(5461);
    LabelTittle->SetText(engine::ToUpper(DUtil::GetString(5462)));
}

void RemindLoginFB::Show() {
    DSystem& game = *DSystem::instance();
    // Counter and changed mark are set before the save, so that SaveGameLocal finds both.
    ++game.popupRequestLoginFacebookTimelifeCounter;
    game.isGameResourceChanged = true;
    game.SaveGameLocal();
    const bool isLong = ResourceStringController::Instance()->language() == Language::Vietnamese;
    LabelTittle->SetTextSize(isLong ? 30 : 40);
    _BaseDialog->SetActive(true);
}

void RemindLoginFB::hide() {
    _BaseDialog->SetActive(false);
    PopupController::Instance()->Pop(0.5f);
}

}  // namespace Orvale
