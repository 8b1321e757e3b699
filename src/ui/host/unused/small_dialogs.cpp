#include "ui/host/unused/small_dialogs.h"

#include "battle/gameplay.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "player/player_controller.h"
#include "shop/server_config_manager.h"
#include "ui/d_message_box.h"
#include "ui/host/unused/older_dialogs.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/settings/option_controller.h"

namespace Orvale {

DESCRIBE(DialogError, titleLb, connentLb, BtnCancel)
DESCRIBE(DialogRaidbossCondition, noInternetPanel, noLoginPanel, BtnLogin)
DESCRIBE(DialogDailyPack, lbReceived, lbDayItem, lbAmount, icon, HideMe)
DESCRIBE(CompareDataEvent, btnGroup, dataLines, labelSaveLoad, dataLocal, dataCloud, BtnSaveLoadClick,
         BtnCancelClick)
DESCRIBE(DialogErrorController)
DESCRIBE(DialogRaidbossConditionController)
DESCRIBE(DialogDailyPackController)
DESCRIBE(CompareDataController)
DESCRIBE(CaptureUIController)
DESCRIBE(DialogDronePartBoxController)
DESCRIBE(DialogNotEnoughController)

void DialogError::ShowMe(GuiController::Params params) {
    const std::string title = params.size() > 0 ? params[0].AsText() : "";
    Object().SetLocalPosition({});
    Object().SetActive(true);
    titleLb->SetText(title);
    connentLb->SetText(params.size() > 1 ? params[1].AsText() : "");
    isDisconnect = title == DUtil::GetString(8034);
    const auto battle = engine::FindFirst<Gameplay>();
    if (!isDisconnect || !battle) return;
    battle->PauseAllZombie();
    battle->StopAllSpawnZombieCoroutine();
    for (const auto& player : DSystem::instance()->players)
        if (player) player->isPaused = true;
}

void DialogError::BtnCancel() {
    DSystem& game = *DSystem::instance();
    if (isDisconnect && game.missiontype() == MissionType::RaidBoss) RaidBossController::Surrender();
    if (game.player) game.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
}

void DialogRaidbossCondition::ShowMe(GuiController::Params) {
    const bool isOnline = ServerConfigManager::instance()->HaveServerTime;
    Object().SetLocalPosition({});
    Object().SetActive(true);
    noLoginPanel->SetActive(isOnline);
    noInternetPanel->SetActive(!isOnline);
}

void DialogRaidbossCondition::BtnLogin() {
    OptionController::StartOptionSignGGBehavior(false, {}, {}, {}, {});
}

void DialogDailyPack::HideMe() {
    Object().SetActive(false);
    ControlMapHelper::SetIsOpenningDailyPack(false);
    PopupController::Instance()->Pop(0.5f);
}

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
    DMessageBox::instance()->Show(DMessageType::Blank, DUtil::GetString(5178), "Please wait");
    HideMe();
}

// ---- Their controllers

engine::Ref<engine::SceneObject> DialogErrorController::Init() {
    dialog = OlderDialogs::Make<DialogError>(*this);
    return GuiController::Init();
}

void DialogErrorController::Show(Params params) {
    dialog->ShowMe(params);
    GuiController::Show(params);
}

void DialogErrorController::Hide(Params params) {
    dialog->HideMe();
    GuiController::Hide(params);
}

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

engine::Ref<engine::SceneObject> DialogDailyPackController::Init() {
    dialogDailyPack = OlderDialogs::Make<DialogDailyPack>(*this);
    return GuiController::Init();
}

void DialogDailyPackController::Hide(Params params) {
    GuiController::Hide(params);
    dialogDailyPack->HideMe();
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
