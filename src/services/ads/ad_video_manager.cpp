#include "services/ads/ad_video_manager.h"

#include <algorithm>
#include <cmath>

#include "debug/harness/firebase_test_lab_controller.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/settings_store.h"
#include "engine/services/ads.h"
#include "engine/services/analytics.h"
#include "engine/services/device_services.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/analytics/apps_flyer_manager.h"
#include "services/analytics/facebook_event_manager.h"
#include "services/analytics/firebase_remote_config.h"
#include "services/analytics/tik_tok_event_manager.h"
#include "terms/quest_type.h"
#include "ui/d_message_box.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(AdVideoManager, rewardedAdController, interstitialAdController, AdDisplaying)

using engine::Ads, engine::Consent, engine::Format;

namespace {

// How many rewarded ads the player has watched. The first value counts today's ads by their places in the
// game, and the second all ads that have ever followed a battle of the usual game. Space::Normal means that
// the short-time event has no separate counts.
constexpr StoredJson<std::map<std::string, int>> kCountsToday{{{"dic_count_ad", Space::Normal}}};
constexpr StoredInt kCountAtBattleEnds{{"count_ad", Space::Normal}};
// The name of a value in the remote config. It switches the units with a bid floor on.
constexpr const char* BID_FLOOR_REMOTE_KEY = "ads_bid_floor_android_enable";

// The value for the log, and whether it comes from the remote config or is the default.
std::string BidFloorValue() {
    const auto found = engine::RemoteConfig::Current().Get(BID_FLOOR_REMOTE_KEY);
    return Format("firebase value = '{0}' (source = {1})", found.text, found.source);
}

// SkipAd means that the player gets the reward without an ad.
bool IsEarned(ShowAdResult result) {
    return result == ShowAdResult::Success || result == ShowAdResult::SkipAd;
}

// Whether nothing covers the map, so that a message can open.
bool IsMapFree() {
    return GuiManager::instance()->CheckOnWorldMap() && !DMessageBox::instance()->IsMessageBoxShowing() &&
           !QZ2TutorialController::IsRunning() && !QuickTutorial::IsPlaying();
}

}  // namespace

// ---- The start

void AdVideoManager::Init() {
    AdPromise::MoveOldToItsSpace();
    FirebaseRemoteConfig::OnRemoteConfigSynced->Add(this, &AdVideoManager::OnRemoteConfigSynced);
}

// On the devices of a test lab there are no ads. The log then says that they are being started, which is
// wrong.
void AdVideoManager::FirstInit() {
    if (IsInit || FirebaseTestLabController::IsRunning())
        return engine::log::Info(IsInit.value_or(false) ? "--> ads: Ad Mediation has been initialized"
                                                        : "--> ads: Ad Mediation is initializing");
    ProcessConsent();
    ApplyMetaDataProcessingOptions();
    InitializeSdk();
}

// Asks the player whether ads may use his data, if the law where he lives demands this question. If the form
// fails, there is no consent in this run, and the game asks again at its next start.
void AdVideoManager::ProcessConsent() {
    const Consent& consent = Consent::Current();
    if (*DSystem::isUserConsentRequested) return;
    if (!consent.HasForm() || consent.Given() != Consent::Answer::Unknown) {
        DSystem::isUserConsentRequested = true;
        return;
    }
    Consent::Current().ShowForm([](const std::string& error) {
        DSystem::isUserConsentRequested = true;
        if (!error.empty()) engine::log::Error("Error showing privacy options form with error: " + error);
        ApplyMetaDataProcessingOptions();
    });
}

void AdVideoManager::ApplyMetaDataProcessingOptions() {
    const Consent& consent = Consent::Current();
    Ads::Current().LimitData(consent.HasForm() && consent.Given() != Consent::Answer::Given);
}

void AdVideoManager::InitializeSdk() {
    if (IsInit) return;
    IsInit = false;
    engine::log::Info("--> ads: start init");
    if (!bidFloorSessionFlag) {
        bidFloorSessionFlag = interstitialAdController->config->ads_bid_floor_android_enable;
        engine::log::Info(Format("--> ads: bid floor | session uses {0} = {1} | {2}", BID_FLOOR_REMOTE_KEY,
                                 *bidFloorSessionFlag, BidFloorValue()));
    }
    std::vector<std::string> units = interstitialAdController->SetupAdUnits(*bidFloorSessionFlag);
    const std::vector<std::string> rewarded = rewardedAdController->SetupAdUnits(*bidFloorSessionFlag);
    engine::log::Info(Format("--> ads: bid floor | session flag = {0} | iv tiers = {1} | rv tiers = {2}",
                             *bidFloorSessionFlag, units.size(), rewarded.size()));
    units.insert(units.end(), rewarded.begin(), rewarded.end());
    const std::string& user = DSystem::instance()->advertisingId;
    Ads::Current().Start(user.empty() ? "AnonymousUser" : user, units,
                         [self = engine::Ref(this)](const std::string& failure) {
                             if (!self) return;
                             if (failure.empty()) return self->OnSDKInitSuccess();
                             engine::log::Error("--> ads: init sdk fail | message = " + failure);
                             self->StartRoutine(self->OnSDKInitFail());
                         });
}

void AdVideoManager::OnSDKInitSuccess() {
    engine::log::Info("--> ads: init sdk success");
    IsInit = true;
    rewardedAdController->Init();
    interstitialAdController->Init();
}

engine::Routine<> AdVideoManager::OnSDKInitFail() {
    constexpr int kLongestPower = 3;
    IsInit.reset();
    ++retryCount;
    const int power = std::min(retryCount, kLongestPower);
    co_await engine::Seconds(std::exp2(static_cast<float>(power)));  // 2, 4 and 8 seconds, and 8 from then on
    co_await engine::Until([] { return DSystem::instance()->isNetworkAvailable(); });
    InitializeSdk();
}

// Only logs what the new value means. The units can't change any more once the ad network has started.
void AdVideoManager::OnRemoteConfigSynced() {
    const bool usesBidFloor = interstitialAdController->config->ads_bid_floor_android_enable;
    std::string consequence;
    if (!bidFloorSessionFlag) {
        consequence = "will be used at SDK init";
    } else if (usesBidFloor == *bidFloorSessionFlag) {
        consequence = "same as current session";
    } else {
        consequence =
            Format("current session keeps {0}, new value applies from next launch", *bidFloorSessionFlag);
    }
    engine::log::Info(Format("--> ads: bid floor | remote config synced {0} = {1} | {2} | {3}",
                             BID_FLOOR_REMOTE_KEY, usesBidFloor, BidFloorValue(), consequence));
}

// ---- Showing

bool AdVideoManager::AdDisplaying() const {
    return curSegment || rewardedAdController->IsShowing() || interstitialAdController->IsShowing();
}

void AdVideoManager::CacheRewardedAds(eTypeLuckyGift type, int value) {
    promised = AdPromise{.kind = type, .value = value};
}

void AdVideoManager::ShowRewardedAd(SEGMENT_ID placement, OnResult onResult) {
    std::optional<AdPromise> promise = std::exchange(promised, {});
    if (AdDisplaying()) {
        // AdController::Answer would let the time of the boosters go on, although the other ad still runs.
        engine::Timer::AfterReal(0, [=] { onResult(ShowAdResult::Error); });
        return;
    }
    curSegment = placement;
    running = promise;
    if (running) running->placement = placement;
    BoosterManager::FreezeBoosterTime();  // AdController lets the time go on when the ad has closed
    rewardedAdController->ShowRewardedAd(
        placement, [=, this](ShowAdResult result) { Settle(placement, result, onResult); });
}

// The settings store keeps only one promise for each Space. If an earlier run has left a promise there, the
// player gets its reward now, before the new promise replaces it.
void AdVideoManager::StorePromise() {
    if (!running || isPromiseStored) return;
    if (const auto lost = Lost()) lost->Pay();
    isPromiseStored = true;
    running->Store();
}

// The ad has ended, or there was none. `onResult` pays the reward if the player has earned it.
void AdVideoManager::Settle(SEGMENT_ID placement, ShowAdResult result, const OnResult& onResult) {
    curSegment.reset();
    const auto promise = std::exchange(running, {});
    const bool isStored = std::exchange(isPromiseStored, false);
    if (!IsEarned(result)) {
        if (isStored) {
            promise->Forget();
            engine::SettingsStore::Flush();
        }
        return onResult(result);
    }
    Trade{}.Make([&] {
        if (isStored) promise->Forget();
        CountAds(placement);
        onResult(result);
    });
}

void AdVideoManager::WatchFor(SEGMENT_ID placement, std::function<void()> earned) {
    const auto& ads = Instance();
    if (!ads) return;
    const bool isIgnored = ads->AdDisplaying() || IsForAnotherButtonThanAd();
    if (isIgnored) return ads->promised.reset();  // or the next ad would promise this button's reward
    ads->ShowRewardedAd(placement, [earned = std::move(earned)](ShowAdResult result) {
        if (IsEarned(result)) earned();
    });
}

void AdVideoManager::ShowInterstitialAd(OnResult onResult) {
    BoosterManager::FreezeBoosterTime();
    interstitialAdController->ShowInterstitialAd(std::move(onResult));
}

void AdVideoManager::ImpressionSuccessEvent(const Ads::Ad& ad, const Ads::Report& report) {
    const std::string format = ad.kind == Ads::Kind::Rewarded ? "REWARDED" : "INTER";
    const std::string revenue = engine::ToText(report.revenue);
    AppsFlyerManager::instance()->trackAdRevenue(
        report.network, report.revenue,
        {{"ad_unit", ad.unit}, {"ad_type", format}, {"country", Ads::Current().Country()}});
    TikTokEventManager::TrackAdRevenue(report.network, report.revenue, format);
    FacebookEventManager::instance()->LogPurchase(revenue, "USD", ad.unit, /*isAdRevenue=*/true);
    engine::Analytics::Current().Log({"ad_impression_revenue",
                                      {{"format", format},
                                       {"value", revenue},
                                       {"currency", "USD"},
                                       {"precision", report.precision},
                                       {"adunitid", ad.unit},
                                       {"network", report.network},
                                       {"placement", ad.placement}},
                                      engine::EventReceiver::Analytics});
}

// ---- The reward of an ad during which the game was closed

// While an ad of this run is shown, the stored promise belongs to this ad, so nothing is lost.
std::optional<AdPromise> AdVideoManager::Lost() const {
    return isPromiseStored ? std::nullopt : AdPromise::Stored();
}

void AdVideoManager::ReclaimRewardWhenStartGame() {
    if (Lost()) StartRoutine(OfferLost());
}

// The offer shows the reward's picture. The pictures of boxes may still have to be loaded.
engine::Routine<> AdVideoManager::OfferLost() {
    constexpr float kLongestWait = 2;  // seconds
    const float start = engine::Time::Now();
    while (Lost() && Lost()->kind == eTypeLuckyGift::BoxGacha && !CardSystemController::IsRGBAAtlasLoaded() &&
           engine::Time::Now() < start + kLongestWait)
        co_await engine::NextFrame();
    co_await engine::Until(IsMapFree);
    if (const auto lost = Lost()) lost->Offer();
}

// ---- Counting

// Counts a rewarded ad for the limits of the day, for quests and for events. An error here must not cost the
// player his reward, so it is only logged.
void AdVideoManager::CountAds(SEGMENT_ID placement) {
    try {
        if (placement == SEGMENT_ID::battle_result_x2_ca || placement == SEGMENT_ID::failed_battle)
            kCountAtBattleEnds.Add(1);
        std::map<std::string, int> counts = kCountsToday.Get();
        ++counts[std::string(engine::ToText(placement))];
        kCountsToday.Set(counts);
        DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::PlayVideo);
        ELOWheelOfFortuneController::instance()->Counter(DailyQuestType::PlayVideo);
        EventLiveOpsController::Save();  // saves what the wheel of fortune has just counted
    } catch (const std::exception& error) {
        engine::log::Error(Format("--> ads: something wrong when count ad video {0} | message = {1}",
                                  placement, error.what()));
    }
}

std::map<std::string, int> AdVideoManager::DicCountAdToday() { return kCountsToday.Get(); }
void AdVideoManager::ClearCountAdToday() { engine::SettingsStore::Delete("dic_count_ad"); }
int AdVideoManager::AdCountEndBattle() const { return kCountAtBattleEnds.Get(); }
void AdVideoManager::SetAdCountEndBattle(int count) { kCountAtBattleEnds.Set(count); }

// ---- For developers

void AdVideoManager::LaunchTestSuite() { Ads::Current().ShowTestSuite(); }

void AdVideoManager::TestShowAds(SEGMENT_ID placement) {
    ShowRewardedAd(placement, [placement](ShowAdResult result) {
        DMessageBox::instance()->ShowNotice(
            "Notice", Format("You have just watched rewarded ads video at placement {0}; result = {1}",
                             placement, result));
    });
}

}  // namespace Orvale
