#include "services/ads/ad_video_manager.h"

#include "debug/unused/automation.h"
#include "engine/data/settings_store.h"
#include "engine/services/ads.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "meta/boosters/booster_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/ads/house_ad.h"
#include "services/analytics/remote_values.h"
#include "ui/d_message_box.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(AdVideoManager, rewardedAdController, interstitialAdController)

namespace {

constexpr StoredJson<std::map<std::string, int>> kCountsToday{{{"dic_count_ad", Space::Normal}}};
constexpr StoredInt kCountAtBattleEnds{"count_ad"};

engine::Routine<> OfferLost(AdPromise promise) {
    co_await engine::Until([] {
        return GuiManager::instance()->CheckOnWorldMap() && !DMessageBox::instance()->IsMessageBoxShowing();
    });
    promise.Offer({});
}

}  // namespace

void AdVideoManager::Init() {
    lost = AdPromise::Stored();
    engine::Ads::Current().picture = HouseAd::Show;
}

void AdVideoManager::FirstInit() {
    if (FirebaseTestLabController::IsRunning() || std::exchange(IsInit, true)) return;
    const std::string& user = DSystem::instance()->advertisingId;
    engine::Ads::Current().Start(user.empty() ? "AnonymousUser" : user);
    RemoteValues::Take(*rewardedAdController->config);
    RemoteValues::Take(*interstitialAdController->config);
    const bool useBidFloor = interstitialAdController->config->ads_bid_floor_android_enable;
    interstitialAdController->Init(useBidFloor);
    rewardedAdController->Init(useBidFloor);
}

// ---- Showing

void AdVideoManager::CacheRewardedAds(eTypeLuckyGift type, int value) {
    promised = AdPromise{.kind = type, .value = value};
}

void AdVideoManager::ShowRewardedAd(SEGMENT_ID placement, OnResult onResult) {
    std::optional<AdPromise> promise = std::exchange(promised, {});
    if (promise) {
        promise->placement = placement;
        promise->Store();
    }
    BoosterManager::FreezeBoosterTime();
    rewardedAdController->ShowRewardedAd(placement, [=](ShowAdResult result) {
        BoosterManager::ExtendBoosterTime();
        const bool isEarned = result == ShowAdResult::Success || result == ShowAdResult::SkipAd;
        if (!isEarned) {
            if (promise) AdPromise::Strike(), engine::SettingsStore::Flush();
            return onResult(result);
        }
        Trade{}.Make([&] {
            if (promise) AdPromise::Strike();
            CountAds(placement);
            onResult(result);
        });
    });
}

void AdVideoManager::WatchFor(SEGMENT_ID placement, std::function<void()> earned) {
    if (!Instance() || Instance()->AdDisplaying) return;
    Instance()->ShowRewardedAd(placement, [earned = std::move(earned)](ShowAdResult result) {
        if (result == ShowAdResult::Success || result == ShowAdResult::SkipAd) earned();
    });
}

void AdVideoManager::ShowInterstitialAd(OnResult onResult) {
    BoosterManager::FreezeBoosterTime();
    interstitialAdController->ShowInterstitialAd([onResult](ShowAdResult result) {
        BoosterManager::ExtendBoosterTime();
        onResult(result);
    });
}

void AdVideoManager::ReclaimRewardWhenStartGame() {
    if (!lost || !lost->CanBeOffered()) return;
    StartRoutine(OfferLost(*std::exchange(lost, {})));
}

// ---- Counting

void AdVideoManager::CountAds(SEGMENT_ID placement) {
    if (placement == SEGMENT_ID::battle_result_x2_ca || placement == SEGMENT_ID::failed_battle)
        kCountAtBattleEnds.Set(kCountAtBattleEnds.Get() + 1);
    std::map<std::string, int> counts = kCountsToday.Get();
    ++counts[std::string(engine::ToText(placement))];
    kCountsToday.Set(counts);
    DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::PlayVideo);
}

std::map<std::string, int> AdVideoManager::DicCountAdToday() { return kCountsToday.Get(); }
void AdVideoManager::ClearCountAdToday() { engine::SettingsStore::Delete("dic_count_ad"); }
int AdVideoManager::AdCountEndBattle() const { return kCountAtBattleEnds.Get(); }

}  // namespace Orvale
