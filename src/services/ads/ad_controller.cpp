#include "services/ads/ad_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "meta/boosters/booster_manager.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

DESCRIBE(AdController, SimulateNoFill, SimulateNoFillTiers)

using engine::Ads, engine::AdStep, engine::Format;

std::vector<std::string> AdController::SetupAdUnits(bool useBidFloor) {
    std::vector<std::string> units = Units();
    if (!useBidFloor) units.erase(units.begin(), units.end() - 1);  // only the last unit has no floor
    adLoader.emplace(
        Tag(), units, [this](const std::string& unit) { LoadAdUnit(unit); },
        [](const std::string& unit) { return Ads::Current().IsReady(unit); });
    return units;
}

TieredAdLoader& AdController::AdLoader() {
    if (!adLoader) SetupAdUnits(/*useBidFloor=*/false);
    return *adLoader;
}

void AdController::Init() {
    const float secondsLeft = FirstLoadDelay() - engine::Time::RealNow();
    if (secondsLeft > 0) {
        engine::Timer::AfterReal(
            secondsLeft, [this] { LoadAd(); }, /*owner=*/this);
    } else {
        LoadAd();
    }
    engine::log::Info(Format("--> ads: init {0} complete", engine::ToUpper(Tag())));
}

// ---- Loading

void AdController::LoadAd() {
    if (MayLoad()) AdLoader().StartLoadCycle();
}

void AdController::LoadAdUnit(const std::string& adUnitId) {
    if (SimulateNoFill || adLoader->IndexOf(adUnitId) < SimulateNoFillTiers) {
        engine::log::Info("--> ads: load failed | " + adLoader->GetLogInfo(adUnitId) +
                          " | code = 509 | message = No fill (simulated)");
        return HandleLoadFailed(adUnitId);
    }
    Ads::Current().Load(Kind(), adUnitId, [self = engine::Ref(this), adUnitId](bool isLoaded) {
        if (!self) return;
        engine::log::Info((isLoaded ? "--> ads: loaded | " : "--> ads: load failed | ") +
                          self->adLoader->GetLogInfo(adUnitId));
        if (!isLoaded) return self->HandleLoadFailed(adUnitId);
        if (self->adLoader->OnAdLoaded(adUnitId)) self->retryCount = 0;
    });
}

// If no unit has an ad, tries all of them again after 2 seconds, and after each further failure twice as long
// as before, up to 32 seconds. With several units it gives up after three retries. The next call of LoadAd
// then begins anew.
void AdController::HandleLoadFailed(const std::string& adUnitId) {
    constexpr int BID_FLOOR_MAX_RETRY = 3, kLongestPower = 5;
    if (adLoader->OnAdLoadFailed(adUnitId) != TieredAdLoadResult::AllTiersFailed) return;
    if (adLoader->IsTiered() && retryCount >= BID_FLOOR_MAX_RETRY) {
        const int retries = std::exchange(retryCount, 0);
        engine::log::Info(Format(
            "--> ads: all {0} tiers failed after {1} retries, wait for next load trigger", Tag(), retries));
        return;
    }
    if (std::exchange(isWaitingToReload, true)) return;
    const auto reload = [this] {
        isWaitingToReload = false;
        LoadAd();
    };
    ++retryCount;
    const float seconds = std::exp2(static_cast<float>(std::min(retryCount, kLongestPower)));
    engine::Timer::After(seconds, reload, /*owner=*/this);
}

// ---- Showing. AdVideoManager stops the time of the player's boosters when it asks for an ad.
// ExtendBoosterTime lets the time go on.

void AdController::Answer(ShowAdResult result, OnResult onResult) {
    engine::Timer::AfterReal(0, [=] {
        BoosterManager::ExtendBoosterTime();
        onResult(result);
    });
}

void AdController::Show(const std::string& unit, SEGMENT_ID placement, OnResult onResult) {
    ad = Ads::Ad{Kind(), unit, std::string(engine::ToText(placement))};
    showAdSubject = std::move(onResult);
    AdVideoManager::Instance()->StorePromise();  // so that the reward isn't lost if the game closes now
    Ads::Current().Show(*ad, [self = engine::Ref(this), shown = *ad](const Ads::Report& report) {
        if (self) self->OnStep(shown, report);
    });
}

void AdController::OnStep(const Ads::Ad& shown, const Ads::Report& report) {
    const auto sendEvent = [&](auto track) {
        track(shown.placement, report.network, shown.unit, report.revenue);
    };
    const std::string unit = AdLoader().GetLogInfo(shown.unit);
    const std::string unitAndNetwork = unit + " | network = " + report.network;
    switch (report.step) {
        case AdStep::Displayed:
            engine::log::Info(
                Format("--> ads: displaying | {0} | revenue = {1}", unitAndNetwork, report.revenue));
            sendEvent(&AppsflyerEventTracking::TrackEventAdsStart);
            lastBattleCheckpoint = *DSystem::countStartMainBattleCurSession;
            return OnDisplayed();
        case AdStep::PaidFor:  // the network tells what the ad has earned
            return AdVideoManager::Instance()->ImpressionSuccessEvent(shown, report);
        case AdStep::Rewarded: {
            engine::log::Info("--> ads: rewarded | " + unitAndNetwork);
            // The request has been answered already, for example because this reward comes too late.
            if (!showAdSubject) return engine::log::Warning("--> ads: something wrong when complete show rv");
            sendEvent(&AppsflyerEventTracking::TrackEventAdsComplete);
            const OnResult answer = std::exchange(showAdSubject, {});
            return answer(ShowAdResult::Success);
        }
        case AdStep::Hidden:
            if (!ad) return;  // a console command has already closed the ad
            engine::log::Info("--> ads: closed | " + unitAndNetwork);
            // A rewarded ad has sent this event together with its reward.
            if (shown.kind == Ads::Kind::Interstitial)
                sendEvent(&AppsflyerEventTracking::TrackEventAdsComplete);
            return OnHidden();
        case AdStep::Failed:
            if (!ad) return;
            engine::log::Info("--> ads: display failed | " + unit);
            Close();
            return LoadAd();
    }
}

void AdController::OnHidden() {
    const bool isRewardMissing = Kind() == Ads::Kind::Rewarded && showAdSubject;
    if (isRewardMissing) {
        StartRoutine(WaitForLateReward());
        return;
    }
    lastAdShownTime = engine::Time::RealNow();
    Close(ShowAdResult::Success);  // answers only for interstitial ads; a reward has been answered before
}

// Some networks report the reward only after the ad has closed. If no reward comes in time, the
// player has closed the ad too early, and Close answers with an error.
engine::Routine<> AdController::WaitForLateReward() {
    constexpr float kLongestWait = 0.75f;  // seconds
    engine::log::Info("--> ads: wait ad complete");
    const float end = engine::Time::RealNow() + kLongestWait;
    while (showAdSubject && engine::Time::RealNow() < end) co_await engine::NextFrame();
    lastAdShownTime = engine::Time::RealNow();
    if (ad) Close();
}

void AdController::Close(ShowAdResult result) {
    engine::log::Info(Format("--> ads: close {0} stream", Tag()));
    FirebaseCrashlytics::Log(Kind() == Ads::Kind::Rewarded ? "close rewarded ad " : "close interstitial ad ");
    ad.reset();
    BoosterManager::ExtendBoosterTime();
    OnClosed();
    const OnResult answer = std::exchange(showAdSubject, {});
    if (answer) answer(result);
}

}  // namespace Orvale
