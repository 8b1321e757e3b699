#include "services/ads/ad_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

DESCRIBE(AdController, SimulateNoFill, SimulateNoFillTiers)

using engine::Ads, engine::AdStep, engine::Format;

void AdController::Init(bool useBidFloor) {
    std::vector<std::string> units = Units();
    if (!useBidFloor) units.erase(units.begin(), units.end() - 1);
    adLoader.emplace(
        Tag(), std::move(units), [this](const std::string& unit) { LoadAdUnit(unit); },
        [](const std::string& unit) { return Ads::Current().IsReady(unit); });
    const float rest = FirstLoadDelay() - engine::Time::RealNow();
    if (rest <= 0) return LoadAd();
    engine::Timer::AfterReal(
        rest, [this] { LoadAd(); }, this);
}

// ---- Loading

void AdController::LoadAd() {
    if (adLoader && MayLoad()) adLoader->StartLoadCycle();
}

void AdController::LoadAdUnit(const std::string& adUnitId) {
    const bool isFilled = !SimulateNoFill && adLoader->IndexOf(adUnitId) >= SimulateNoFillTiers;
    if (!isFilled) {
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

void AdController::HandleLoadFailed(const std::string& adUnitId) {
    constexpr int kRounds = 3, kLongestPower = 5;
    if (adLoader->OnAdLoadFailed(adUnitId) != TieredAdLoadResult::AllTiersFailed) return;
    if (adLoader->IsTiered() && retryCount >= kRounds) {
        engine::log::Info(Format("--> ads: all {0} tiers failed after {1} retries, wait for next load trigger",
                                 Tag(), std::exchange(retryCount, 0)));
        return;
    }
    if (std::exchange(isWaitingToReload, true)) return;
    const auto reload = [this] {
        isWaitingToReload = false;
        LoadAd();
    };
    engine::Timer::After(std::exp2(static_cast<float>(std::min(++retryCount, kLongestPower))), reload, this);
}

// ---- Showing

void AdController::Answer(ShowAdResult result, OnResult onResult) {
    engine::Timer::AfterReal(0, [=] { onResult(result); });
}

bool AdController::ShowReady(SEGMENT_ID placement, OnResult onResult) {
    const std::string* const unit = adLoader ? adLoader->GetReadyAdUnit() : nullptr;
    if (!unit) return false;
    showAdSubject = std::move(onResult);
    AdVideoManager::Instance()->AdDisplaying = true;
    const Ads::Ad ad{Kind(), *unit, std::string(engine::ToText(placement))};
    engine::log::Info(
        Format("--> ads: start show | {0} | placement = {1}", adLoader->GetLogInfo(*unit), ad.placement));
    FirebaseCrashlytics::Log("show ads: " + ad.placement + " " + adLoader->GetTierName(*unit));
    Ads::Current().Show(ad, [self = engine::Ref(this), ad](const Ads::Report& report) {
        if (self) self->OnStep(ad, report);
    });
    return true;
}

void AdController::OnStep(const Ads::Ad& ad, const Ads::Report& report) {
    const auto tell = [&](auto track) { track(ad.placement, report.network, ad.unit, report.revenue); };
    const bool isRewarded = ad.kind == Ads::Kind::Rewarded;
    switch (report.step) {
        case AdStep::Displayed:
            tell(&AppsflyerEventTracking::TrackEventAdsStart);
            lastBattleCheckpoint = *DSystem::countStartMainBattleCurSession;
            return;
        case AdStep::Rewarded:
            tell(&AppsflyerEventTracking::TrackEventAdsComplete);
            return Finish(ShowAdResult::Success);
        case AdStep::Hidden:
            if (!isRewarded) tell(&AppsflyerEventTracking::TrackEventAdsComplete);
            lastAdShownTime = engine::Time::RealNow();
            Finish(isRewarded ? ShowAdResult::Error : ShowAdResult::Success);
            break;
        case AdStep::Failed:
            engine::log::Info("--> ads: display failed | " + adLoader->GetLogInfo(ad.unit));
            Finish(ShowAdResult::Error);
            break;
    }
    AdVideoManager::Instance()->AdDisplaying = false;
    OnClosed();
}

void AdController::Finish(ShowAdResult result) {
    if (const OnResult answer = std::exchange(showAdSubject, {})) answer(result);
}

}  // namespace Orvale
