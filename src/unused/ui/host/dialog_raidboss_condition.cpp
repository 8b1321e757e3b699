/*
 * Tells the player what is missing by showing one of two panels. The controller's Show and Hide go
 * to the dialog first and then to the base class. Having the server's time counts as being online.
 */
#include "unused/ui/host/dialog_raidboss_condition.h"

#include "game/server_config_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/screens/settings/account_steps.h"

namespace Orvale {

DESCRIBE(DialogRaidbossCondition, noInternetPanel, noLoginPanel, BtnLogin)
DESCRIBE(DialogRaidbossConditionController)

void DialogRaidbossCondition::ShowMe(GuiController::Params) {
    const bool isOnline = ServerConfigManager::instance()->HaveServerTime;
    Object().SetLocalPosition({});
    Object().SetActive(true);
    // The two panels are opposites, so exactly one is switched on. Being online is enough for the
    // login panel: whether the player has signed in isn't asked here.
    noLoginPanel->SetActive(isOnline);
    noInternetPanel->SetActive(!isOnline);
}

void DialogRaidbossCondition::BtnLogin() { AccountSteps::OptionSignGGBehavior({}); }

engine::Ref<engine::SceneObject> DialogRaidbossConditionController::Init() {
    dialog = OlderDialogs::Make<DialogRaidbossCondition>(*this);
    return GuiController::Init();
}

void DialogRaidbossConditionController::Show(Params params) {
    dialog->ShowMe(params);
    GuiController::Show(params);
}

void DialogRaidbossConditionController::Hide(Params params) {
    dialog->HideMe();
    GuiController::Hide(params);
}

}  // namespace Orvale
