#pragma once

#include <memory>

#include "engine/core/event.h"
#include "services/ads/native_ads_manager.h"

namespace engine {
struct NativeAd;
}

namespace Orvale {

// What has become of the latest load of an ad. Locked: the remote config allows no ads here.
DESCRIBED_ENUM(NativeAdsStatus, int, None = 0, Loading = 1, Loaded = 2, Failed = 3, Locked = 4)

// Loads the native ads for one placement. While the placement is visible, each ad shows for at least a
// minute, until another ad has been loaded.
class NativeAdsPlacementController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float REFRESH_DURATION = 60;  // seconds
    static constexpr int MAX_RETRY_TIMES = 8;

    void SetData(NativeAdsPlacementData next) { data = std::move(next); }
    const NativeAdsPlacementData& Data() const { return data; }
    bool IsPlacementRemoteConfigUnlocked() const;  // whether the remote config allows ads here
    bool IsPlacementUnlocked() const;              // also needs NativeAdsManager::IsUnlocked()
    const std::shared_ptr<engine::NativeAd>& CurrentAd() const { return _currentAd; }  // can be empty

    void HandleEvent(NativeAdsEvent event, int zombiesLeft = 0);  // loads an ad if the event is a reason to
    void LoadAd();

    engine::Event<> OnAdChange, OnControllerDestroy;
    NativeAdsStatus Status = NativeAdsStatus::None;
    // Real seconds until the next ad shows, and until a load that has failed is repeated. Below 0 the timer
    // has run out.
    float RefreshTimer = 0, RetryTimer = 0;
    int RetryCount = 0;

private:
    void OnFrame() override;
    void OnPause(bool paused) override { _isGamePause = paused; }
    void OnDestroy() override { OnControllerDestroy(); }
    void OnLoaded(std::shared_ptr<engine::NativeAd> ad, const std::string& error);
    void Lock();  // drops all ads, because the remote config forbids them here

    NativeAdsPlacementData data;
    std::shared_ptr<engine::NativeAd> _currentAd, _cacheAd;  // the ad that shows, and the next one
    bool _displayActive = false;                             // the placement is visible
    bool _triggerBeforeShow = false;  // an event has already loaded an ad since the placement last appeared
    bool _isGamePause = false;
};

}  // namespace Orvale
