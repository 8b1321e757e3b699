// What the player is offered when the map comes up.
#include <algorithm>

#include "debug/bot/player_auto_play.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/passes/battle_pass_banner_manager.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/combo_card_box_system.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "net/network_infos.h"
#include "services/account/game_center_mng.h"
#include "services/account/gpgs_manager.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/growth_fund_system.h"
#include "shop/map_offers/offer_icon_group.h"
#include "shop/one_time_offer_controller.h"
#include "shop/promotions/promotion_system.h"
#include "shop/vip_subscription_controller.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

namespace {

using engine::SettingsStore;

constexpr auto kUpdateKey = "is_force_update";
constexpr int kNoAnswer = -1, kUpdateRecommended = 1, kUpdateForced = 2;
constexpr int kForcedUpdateText = 5518, kRecommendedUpdateText = 5862;

constexpr int kBackupReminderText = 5386, kSignInRequestText = 5246;

using QueuedPopup = PopupController::POPUP_NAME;

engine::Routine<> OpenGiftWhenFree() {
    const auto request = PopupController::Instance()->CurPopup;
    do {
        co_await engine::EndOfFrame();
        if (PopupController::Instance()->CurPopup != request) co_return;
    } while (QuickTutorial::IsLeading() || !GuiManager::instance()->CheckOnWorldMap());
    engine::log::Info("CallDailyBonusOpenDialog");
    GUIManager::instance()->ShowView<Popup_DailyLoginView>();
}

void OpenStorePage() { DSystem::instance()->OpenStoreToRate(); }

engine::Routine<> ShowUpdateDialog(int state) {
    DSystem& game = *DSystem::instance();
    if (state == kUpdateRecommended) {
        game.CheckNewDayLocal();
        if (!game.IsNewDay || NetworkInfos::Servers().STORE_URL.empty()) co_return;
    }
    if (!ResourceStringController::Instance()->Loaded) game.SetLanguage();
    while (!ResourceStringController::Instance()->Loaded) co_await engine::NextFrame();
    const std::string title = DMessageBox::NoticeTitle();
    if (state == kUpdateForced)
        DMessageBox::instance()->Show(DMessageType::OKBtnOnlyNoExit, title,
                                      DUtil::GetString(kForcedUpdateText), OpenStorePage);
    else
        DMessageBox::instance()->Show(DMessageType::Question, title, DUtil::GetString(kRecommendedUpdateText),
                                      OpenStorePage, [] { DMessageBox::instance()->Hide(); });
}

void ShowMapNotice(int text) {
    DMessageBox::instance()->Show({.type = DMessageType::OKBtnOnly,
                                   .title = DMessageBox::NoticeTitle(),
                                   .caption = DUtil::GetString(text),
                                   .yesAction = [] { DMessageBox::instance()->Hide(); },
                                   .showCloseBtn = true});
}

// The queue drops the names of these questions, so none of them reaches a player.
void QueueQuestion(QueuedPopup name, void (*ask)()) {
    PopupController::Instance()->Push([ask](const ViewParams&) { ask(); }, name,
                                      PopupController::POPUP_TYPE::MESSAGEBOX);
}

void AskToUpload() {
    CloudSave::AskUserToSaveDataToCloud(
        [] {
            DMessageBox::instance()->Hide();
            CloudSave::QuickSaveGameOnCloud();
        },
        [] { DMessageBox::instance()->Hide(); });
}

void OnBackupWanted() {
    DMessageBox::instance()->Hide();
    if (GPGSManager::instance()->isSignedIn())
        return QueueQuestion(QueuedPopup::ASKTOUPLOADDATA, AskToUpload);
    if (GameCenterMng::isInitialized())
        return QueueQuestion(QueuedPopup::ASKTOLOGINGAME, [] { ShowMapNotice(kSignInRequestText); });
    if (DSystem::instance()->userData->isSynchonized) return;
    GPGSManager::instance()->SignIn([](GPGSResult result) {
        if (result == GPGSResult::SUCCESS) return QueueQuestion(QueuedPopup::ASKTOUPLOADDATA, AskToUpload);
        if (DSystem::instance()->curSceneID != SceneID::Map) return;
        engine::log::Info("Sign in failed.");
        ShowMapNotice(SharedText::kSignInFailed);
    });
}

bool IsMapFree() {
    return !QZ2TutorialController::IsRunning() && !QuickTutorial::IsPlaying() &&
           DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
           GuiManager::instance()->CheckOnWorldMap();
}

}  // namespace

engine::Routine<> ControlMapView::Enter() {
    for (int frame = 0; frame < 3; ++frame) co_await engine::NextFrame();
    SetActive(true);
    co_await engine::Seconds(0.5f);
    QZ2TutorialController::SetTrigger(TutorialTriggerType::WorldMap, -1, true);
    waitingbackfromquest = false;
    timeTargetMission = engine::Time::UnscaledNow() + 0.1f;
    if (const auto& ads = AdVideoManager::Instance()) ads->ReclaimRewardWhenStartGame();
    if (!EventShortTimeController::IsInSpecialSpace()) ComboCardBoxSystem::CheckActivatePack();
    PromotionSystem::instance()->FirstTimeCheckPromo();
    PromotionSystem::instance()->KeepForeverWithoutAds();
    PromotionSystem::instance()->CheckUnlockPromotionPacks();
    OfferIconGroup::Instance->Init();
    if (IsMapFree() && !std::exchange(doneShowPopUp, true)) ShowOffers();
    AutoStart();
    if (const int lost = LostMission::TakeForMap(); lost && !PlayerAutoPlay::IsInCharge()) {
        co_await engine::Until(
            [] { return IsMapFree() && TakesClicks() && !EventShortTimeController::IsInSpecialSpace(); });
        ControlMapHelper::Battle(lost);
    }
}

// Each says whether it is due, and OfferPopups chooses.
void ControlMapView::ShowOffers() {
    BattlePassBannerManager::instance()->CheckShowBanner();
    VIPSubscriptionController::CheckShowPopupVIPSubscription();
    GrowthFundSystem::instance()->CheckShowPopUp_GrowthFund();
    PromotionSystem::instance()->CheckDoubleReward();
    OneTimeOfferController::CheckShowOneTimeOffer();
    PromotionSystem::instance()->CheckShowPromotionPacks();
}

engine::Routine<> ControlMapView::CheckUpdateGame() {
    if (IsForceUpdate->has_value() || DSystem::instance()->userData->HighestMissionWonId() <= 1) co_return;
    co_await engine::Until([] { return ServerConfigManager::instance()->IsLogged; });
    int state = ServerConfigManager::instance()->StatusForceUpdate;
    if (state == kNoAnswer) {
        state = SettingsStore::GetInt(kUpdateKey);
        engine::log::Warning(
            engine::Format("The server does not say whether there is an update; local = {0}", state));
    } else if (state != kUpdateRecommended && state != kUpdateForced) {
        engine::log::Info("--> map: no update is forced");
    }
    if (state != kUpdateRecommended && state != kUpdateForced) state = 0;
    *IsForceUpdate = state;
    SettingsStore::SetInt(kUpdateKey, state);
    if (state != 0) co_await ShowUpdateDialog(state);
}

bool ControlMapView::PushDailyBonus() {
    return std::ranges::any_of(PopupController::Instance()->PopupList, [](const auto& popup) {
        return popup->PopupName == QueuedPopup::DAILYREWARD;
    });
}

// A day begins on the normal map: its gift, and the quests that it renews, are of that game.
void ControlMapView::CallDailyBonusOpenDialog() {
    if (EventShortTimeController::IsInSpecialSpace() || QZ2TutorialController::IsRunning() ||
        PushDailyBonus() || !DailyBonusManager::IsUnlocked() || !DailyBonusManager::instance()->HasBonus())
        return;
    PopupController::Instance()->Push(
        [](const ViewParams&) { DSystem::instance()->StartRoutine(OpenGiftWhenFree()); },
        QueuedPopup::DAILYREWARD);
}

void ControlMapView::OpenPopupToRemindSyncData() { OpenRemindSyncPopup(); }
void ControlMapView::OpenRemindSyncPopup() { QueueQuestion(QueuedPopup::ASKTOSYNCDATA, AskToSyncData); }

void ControlMapView::AskToSyncData() {
    DMessageBox::instance()->Show({.type = DMessageType::Question,
                                   .title = DMessageBox::NoticeTitle(),
                                   .caption = DUtil::GetString(kBackupReminderText),
                                   .yesAction = OnBackupWanted,
                                   .noAction = [] { DMessageBox::instance()->Hide(); },
                                   .showCloseBtn = true});
}

// A load that began in an earlier run and never reported its end.
void ControlMapView::CheckLoadingFailed() {
    const std::string text = SettingsStore::GetText(AppsflyerEventTracking::kLoadingNote);
    if (text.empty()) return;
    try {
        engine::Value load = engine::Value::ParseJson(text);
        AppsflyerEventTracking::TrackEventLoadingEnd(
            engine::ParseInt(load["af_mission_id"].AsText()).value_or(0), load["af_mission_type"].AsText(),
            load["af_loading_start_type"].AsText(), "FAIL");
    } catch (const std::exception& error) {
        engine::log::Warning(std::string("The note about the last load can't be read: ") + error.what());
        SettingsStore::Delete(AppsflyerEventTracking::kLoadingNote);
    }
}

}  // namespace Orvale
