#include "services/ads/native_ads_placement_controller.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/services/native_ads.h"
#include "engine/text/format.h"
#include "services/ads/native_ads_debugger.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

DESCRIBE(NativeAdsPlacementController)

using enum NativeAdsStatus;

bool NativeAdsPlacementController::IsPlacementRemoteConfigUnlocked() const {
    auto& isOn = NativeAdsManager::Instance->RemoteConfigs;
    return isOn["Enable"] && isOn["Enable." + data.Name];
}
bool NativeAdsPlacementController::IsPlacementUnlocked() const {
    return IsPlacementRemoteConfigUnlocked() && NativeAdsManager::Instance->IsUnlocked();
}

void NativeAdsPlacementController::HandleEvent(NativeAdsEvent event, int zombiesLeft) {
    if (event == NativeAdsEvent::FetchRemoteConfigs) {
        Status = None;  // a locked placement may be allowed to load ads now
        if (!IsPlacementRemoteConfigUnlocked()) Lock();
    }
    if (!IsPlacementUnlocked()) return;
    if (!_triggerBeforeShow && data.TriggerCondition.IsValid(*this, event, zombiesLeft)) {
        _triggerBeforeShow = true;
        RetryTimer = 0;
        RetryCount = 0;
        LoadAd();
    }
    const bool isShown = event == NativeAdsEvent::PlacementShow;
    if (!isShown && event != NativeAdsEvent::PlacementHide) return;
    _displayActive = isShown;
    if (isShown) _triggerBeforeShow = false;
    // After too many failures there are no more retries, except one each time that the placement appears.
    const bool hasGivenUp = RetryTimer < 0 && RetryCount >= MAX_RETRY_TIMES && Status == Failed;
    if (isShown && hasGivenUp) LoadAd();
    if (const auto& debugger = NativeAdsManager::Instance->debugger) debugger->ShowEvent(event, data.Name);
}

void NativeAdsPlacementController::Lock() {
    RefreshTimer = 0;
    RetryTimer = 0;
    RetryCount = 0;
    _currentAd = nullptr;
    _cacheAd = nullptr;
    OnAdChange();
    Status = Locked;
}

void NativeAdsPlacementController::LoadAd() {
    if (_cacheAd) return NativeAdsManager::Note("Skip load " + data.Name + " - cache ad available");
    if (Status == Loading) return NativeAdsManager::Note("Skip load " + data.Name + " - ad is loading");
    Status = Loading;
    FirebaseCrashlytics::Log("request native ad " + data.Name);
    engine::NativeAds::Current().Load(
        data.AdUnitId,
        [self = engine::Ref(this)](std::shared_ptr<engine::NativeAd> ad, const std::string& error) {
            if (self) self->OnLoaded(std::move(ad), error);
        });
    NativeAdsManager::Note("LoadAd " + data.Name);
}

void NativeAdsPlacementController::OnLoaded(std::shared_ptr<engine::NativeAd> ad, const std::string& error) {
    Status = ad ? Loaded : Failed;
    FirebaseCrashlytics::Log("load native ad " + data.Name + (ad ? " success" : " failed"));
    if (!ad) {
        if (RetryCount < MAX_RETRY_TIMES) {
            RetryTimer = std::exp2(static_cast<float>(RetryCount - 1));  // 0.5 seconds, then 1, 2, 4 … 64
            ++RetryCount;
        }
        return NativeAdsManager::Note("LoadFailed " + data.Name + ": " + error);
    }
    _cacheAd = std::move(ad);
    _cacheAd->paid.Add([name = data.Name](std::int64_t millionths, const std::string& currency) {
        engine::log::Info(
            engine::Format("Native ads debug - paid: {0}; {1}; {2}", name, millionths, currency));
    });
    RetryCount = 0;
    NativeAdsManager::Note("LoadAd Success " + data.Name);
}

void NativeAdsPlacementController::OnFrame() {
    if (_isGamePause || Status == Locked) return;
    const float frame = engine::Time::UnscaledDelta();
    if (Status == Failed && RetryTimer >= 0) {
        RetryTimer -= frame;
        if (RetryTimer < 0) LoadAd();
    }
    if (RefreshTimer >= 0) RefreshTimer -= frame;
    if (RefreshTimer >= 0 || !_displayActive) return;
    if (!_cacheAd) {
        if (Status == Loaded) LoadAd();
        return;
    }
    RefreshTimer = REFRESH_DURATION;
    _currentAd = std::exchange(_cacheAd, nullptr);
    NativeAdsManager::Note("Replace current ad " + data.Name);
    OnAdChange();
}

}  // namespace Orvale
