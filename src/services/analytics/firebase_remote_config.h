#pragma once

#include <vector>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "engine/scene/asset.h"
#include "engine/scene/component.h"
#include "engine/services/analytics.h"

namespace Orvale {

class BiasHealthRemoteConfig;
class InterstitialAdRemoteConfig;
class RewardedAdRemoteConfig;

// The game's remote config. Each described field of the assets below is a remote value
// of the same name; what the asset holds at the start is its default.
class FirebaseRemoteConfig : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<engine::Event<>> OnRemoteConfigSynced;  // all assets are up to date

    void Init();               // asks for the values, and again whenever some have changed
    void DisplayData() const;  // into the log

    engine::Ref<InterstitialAdRemoteConfig> interstitialAds;
    engine::Ref<RewardedAdRemoteConfig> rewardedAds;
    engine::Ref<BiasHealthRemoteConfig> biasHealth;

private:
    void OnCreate() override;
    std::vector<engine::Ref<engine::Asset>> lstRemoteConfigObjects() const;
    void FetchDataAsync();
    void FetchComplete(engine::RemoteConfig::Outcome outcome);
    engine::Routine<> WaitForFetchRetry();
    void EnableAutoFetch();
    void SyncRemoteConfigs();

    engine::RemoteConfig::Values defaultConfigs;
    int retryCount = 0;
    bool autoFetchEnabled = false;
};

}  // namespace Orvale
