// What the player is offered when the map comes up. There are no offers, passes or backups to show yet.
#include <algorithm>

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/server_config_manager.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_controller.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/host/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {

using engine::SettingsStore;

constexpr auto kUpdateKey = "is_force_update";
constexpr int kNoAnswer = -1, kUpdateRecommended = 1, kUpdateForced = 2;
constexpr int kUpdateTitle = 5178, kForcedUpdateText = 5518, kRecommendedUpdateText = 5862;

constexpr int kBackupReminderText = 5386;
using QueuedPopup = PopupController::POPUP_NAME;

engine::Routine<> OpenGiftWhenFree() {
    const auto request = PopupController::Instance()->CurPopup;
    do {
        co_await engine::EndOfFrame();
        if (PopupController::Instance()->CurPopup != request) co_return;
    } while (QuickTutorial::IsPlaying() || !GuiManager::instance()->CheckOnWorldMap());
    GUIManager::instance()->ShowView<Popup_DailyLoginView>();
}

void OpenStorePage() { DSystem::instance()->OpenStoreToRate(); }

void ShowUpdateDialog(int state) {
    const std::string title = DUtil::GetString(kUpdateTitle);
    if (state == kUpdateForced)
        return DMessageBox::instance()->Show(DMessageType::OKBtnOnlyNoExit, title,
                                             DUtil::GetString(kForcedUpdateText), OpenStorePage);
    DSystem::instance()->CheckNewDayLocal();
    if (DSystem::instance()->IsNewDay)
        DMessageBox::instance()->Show(DMessageType::Question, title, DUtil::GetString(kRecommendedUpdateText),
                                      OpenStorePage, [] { DMessageBox::instance()->Hide(); });
}

}  // namespace

engine::Routine<> ControlMapView::Enter() {
    for (int frame = 0; frame < 3; ++frame) co_await engine::NextFrame();
    SetActive(true);
    co_await engine::Seconds(0.5f);
    QZ2TutorialController::SetTrigger(TutorialTriggerType::WorldMap, -1, true);
    waitingbackfromquest = false;
    timeTargetMission = engine::Time::UnscaledNow() + 0.1f;
    if (!QZ2TutorialController::IsRunning() && !QuickTutorial::IsPlaying() &&
        DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
        GuiManager::instance()->CheckOnWorldMap())
        doneShowPopUp = true;
    AutoStart();
}

engine::Routine<> ControlMapView::CheckUpdateGame() {
    if (IsForceUpdate->has_value() || DSystem::instance()->userData->HighestMissionWonId() <= 1) co_return;
    co_await engine::Until([] { return ServerConfigManager::instance()->IsLogged; });
    int state = ServerConfigManager::instance()->StatusForceUpdate;
    if (state == kNoAnswer) state = SettingsStore::GetInt(kUpdateKey);
    if (state != kUpdateRecommended && state != kUpdateForced) state = 0;
    *IsForceUpdate = state;
    SettingsStore::SetInt(kUpdateKey, state);
    if (state != 0) ShowUpdateDialog(state);
}

bool ControlMapView::PushDailyBonus() {
    return std::ranges::any_of(PopupController::Instance()->PopupList, [](const auto& popup) {
        return popup->PopupName == QueuedPopup::DAILYREWARD;
    });
}

void ControlMapView::CallDailyBonusOpenDialog() {
    if (QZ2TutorialController::IsRunning() || PushDailyBonus() || !DailyBonusManager::IsUnlocked() ||
        !DailyBonusManager::instance()->HasBonus())
        return;
    PopupController::Instance()->Push(
        [](const ViewParams&) { DSystem::instance()->StartRoutine(OpenGiftWhenFree()); },
        QueuedPopup::DAILYREWARD);
}

// The queue takes no such questions any more.
void ControlMapView::OpenPopupToRemindSyncData() {
    PopupController::Instance()->Push(
        [](const ViewParams&) {
            DMessageBox::instance()->Ask(DUtil::GetString(kUpdateTitle),
                                         DUtil::GetString(kBackupReminderText),
                                         [] { DSystem::instance()->QuickRemindUserSyncData({}); });
        },
        QueuedPopup::ASKTOSYNCDATA, PopupController::POPUP_TYPE::MESSAGEBOX);
}

// A load that began in an earlier run and never reported its end.
void ControlMapView::CheckLoadingFailed() {
    const std::string text = SettingsStore::GetText("start_loading_info");
    if (text.empty()) return;
    SettingsStore::Delete("start_loading_info");
    engine::Contain(this, [&] {
        engine::Value info = engine::Value::ParseJson(text);
        AppsflyerEventTracking::TrackEventLoadingEnd(
            engine::ParseInt(info["af_mission_id"].AsText()).value_or(0), DSystem::instance()->missiontype(),
            info["af_loading_start_type"].AsText(), "FAIL");
    });
}

}  // namespace Orvale
