// The popups that open by themselves when the player comes to the map: offers, the daily gift, a new version
// of the game and the backup of his save. They go through the popup queue, which shows one at a time.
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

// Whether there is a new version of the game. The last answer of the server is saved under this key.
constexpr auto kUpdateKey = "is_force_update";
constexpr int kNoAnswer = -1, kNoUpdate = 0, kUpdateRecommended = 1, kUpdateForced = 2;
constexpr int kForcedUpdateText = 5518, kRecommendedUpdateText = 5862;

constexpr int kBackupReminderText = 5386, kSignInRequestText = 5246;

using QueuedPopup = PopupController::POPUP_NAME;

// Opens the daily gift as soon as nothing covers the map. Gives up if the queue goes on to another popup.
engine::Routine<> OpenGiftWhenFree() {
    const auto request = PopupController::Instance()->CurPopup;
    do {
        co_await engine::EndOfFrame();
        if (PopupController::Instance()->CurPopup != request) co_return;
    } while (QuickTutorial::IsLeading() || !GuiManager::instance()->CheckOnWorldMap());
    engine::log::Info("CallDailyBonusOpenDialog");
    GUIManager::instance()->ShowView<Popup_DailyLoginView>();
}

void OpenStorePage() { DSystem::instance()->OpenStoreToRate(); }  // the same page as for ratings

engine::Routine<> ShowUpdateDialog(int state) {
    DSystem& game = *DSystem::instance();
    // A recommendation appears only once a day, and only if the game's page at the store is known.
    if (state == kUpdateRecommended) {
        game.CheckNewDayLocal();
        if (!game.IsNewDay || NetworkInfos::Servers().STORE_URL.empty()) co_return;
    }
    // SetLanguage also loads the texts.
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

// The popup queue ignores the names that this file passes here (see IsSupported in popup_controller.cpp). So
// at present the player is never asked any of these questions.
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

// The player wants a backup, for which he needs an account at the platform. If he is not signed in, the game
// asks him to do so first.
void OnBackupWanted() {
    DMessageBox::instance()->Hide();
    if (GPGSManager::instance()->isSignedIn())
        return QueueQuestion(QueuedPopup::ASKTOUPLOADDATA, AskToUpload);
    if (GameCenterMng::isInitialized())  // never true on this platform
        return QueueQuestion(QueuedPopup::ASKTOLOGINGAME, [] { ShowMapNotice(kSignInRequestText); });
    if (DSystem::instance()->userData->isSynchonized) return;  // the save has its copy in the cloud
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

// Runs each time when the player comes to the map.
engine::Routine<> ControlMapView::Enter() {
    constexpr int kFramesBeforeStart = 3;
    constexpr float kSecondsBeforeOffers = 0.5f, kSecondsBeforeHand = 0.1f;
    for (int frame = 0; frame < kFramesBeforeStart; ++frame) co_await engine::NextFrame();
    SetActive(true);  // makes the map visible, and lets it take input
    co_await engine::Seconds(kSecondsBeforeOffers);
    // Steps of the main tutorial wait until the map is open. This trigger needs no id.
    QZ2TutorialController::SetTrigger(TutorialTriggerType::WorldMap, /*customId=*/-1, /*isOn=*/true);
    waitingbackfromquest = false;  // from now on popups can open by themselves
    timeTargetMission = engine::Time::UnscaledNow() + kSecondsBeforeHand;
    // If the game ended while the player watched an ad, it now offers him the reward.
    if (const auto& ads = AdVideoManager::Instance()) ads->ReclaimRewardWhenStartGame();
    if (!EventShortTimeController::IsInSpecialSpace()) ComboCardBoxSystem::CheckActivatePack();
    // On the first visit since the start of the game, offers needn't wait for more battles.
    PromotionSystem::instance()->FirstTimeCheckPromo();
    PromotionSystem::instance()->KeepForeverWithoutAds();  // lets a bought pack against ads take effect
    PromotionSystem::instance()->CheckUnlockPromotionPacks();
    OfferIconGroup::Instance->Init();
    if (IsMapFree() && !doneShowPopUp) {
        doneShowPopUp = true;
        ShowOffers();
    }
    AutoStart();
    // After a defeat, the card of the lost mission opens again.
    const int lost = LostMission::TakeForMap();
    if (lost != 0 && !PlayerAutoPlay::IsInCharge()) {
        co_await engine::Until(
            [] { return IsMapFree() && TakesClicks() && !EventShortTimeController::IsInSpecialSpace(); });
        ControlMapHelper::Battle(lost);
    }
}

// Each of these functions suggests its offer to OfferPopups, if the time for it has come. OfferPopups then
// chooses which offers the player sees.
void ControlMapView::ShowOffers() {
    BattlePassBannerManager::instance()->CheckShowBanner();
    VIPSubscriptionController::CheckShowPopupVIPSubscription();
    GrowthFundSystem::instance()->CheckShowPopUp_GrowthFund();
    PromotionSystem::instance()->CheckDoubleReward();
    OneTimeOfferController::CheckShowOneTimeOffer();
    PromotionSystem::instance()->CheckShowPromotionPacks();
}

// Asks the server once in a run of the game. If the server doesn't answer, its last answer counts. New
// players, who have won no more than the first mission, are not bothered with this.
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
    if (state != kUpdateRecommended && state != kUpdateForced) state = kNoUpdate;
    *IsForceUpdate = state;
    SettingsStore::SetInt(kUpdateKey, state);
    if (state != kNoUpdate) co_await ShowUpdateDialog(state);
}

bool ControlMapView::PushDailyBonus() {
    return std::ranges::any_of(PopupController::Instance()->PopupList, [](const auto& popup) {
        return popup->PopupName == QueuedPopup::DAILYREWARD;
    });
}

// The Outbreak, an event with a campaign of its own, has no daily gift. The player gets the gift when he is
// back on the normal map.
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

// At the beginning of a load the game saves a note, and at the end it deletes the note. If there is still a
// note from an earlier run, this load failed. TrackEventLoadingEnd tells analytics about it,
// and deletes the note.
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
