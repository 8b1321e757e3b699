#pragma once

#include <memory>

#include "engine/core/event.h"
#include "services/ads/native_ads_manager.h"

namespace engine {
struct NativeAd;
}

namespace Orvale {

DESCRIBED_ENUM(NativeAdsStatus, int, None = 0, Loading = 1, Loaded = 2, Failed = 3, Locked = 4)

// Keeps one slot in ads: one that shows, and the next one. While the slot is in view it changes every minute.
class NativeAdsPlacementController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float REFRESH_DURATION = 60;
    static constexpr int MAX_RETRY_TIMES = 8;

    void SetData(NativeAdsPlacementData next) { data = std::move(next); }
    const NativeAdsPlacementData& Data() const { return data; }
    bool IsPlacementRemoteConfigUnlocked() const;
    bool IsPlacementUnlocked() const;
    const std::shared_ptr<engine::NativeAd>& CurrentAd() const { return _currentAd; }  // absent for none

    void HandleEvent(NativeAdsEvent event, int zombiesLeft = 0);
    void LoadAd();

    engine::Event<> OnAdChange, OnControllerDestroy;
    NativeAdsStatus Status = NativeAdsStatus::None;
    float RefreshTimer = 0, RetryTimer = 0;  // real seconds; below 0: they have run out
    int RetryCount = 0;

private:
    void OnFrame() override;
    void OnPause(bool paused) override { _isGamePause = paused; }
    void OnDestroy() override { OnControllerDestroy(); }
    void OnLoaded(std::shared_ptr<engine::NativeAd> ad, const std::string& error);
    void Lock();

    NativeAdsPlacementData data;
    std::shared_ptr<engine::NativeAd> _currentAd, _cacheAd;
    bool _displayActive = false, _triggerBeforeShow = false, _isGamePause = false;
};

}  // namespace Orvale
