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

// The game's remote config: values that the makers of the game can change without a new version. Each field
// in the DESCRIBE lists of the three assets below is such a value, and its name is also the value's name in
// the remote config. The assets' files contain the defaults.
class FirebaseRemoteConfig : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<engine::Event<>> OnRemoteConfigSynced;  // after the assets got new values

    void Init();               // fetches the values now, and again whenever some of them have changed
    void DisplayData() const;  // writes all values into the log

    engine::Ref<InterstitialAdRemoteConfig> interstitialAds;
    engine::Ref<RewardedAdRemoteConfig> rewardedAds;
    engine::Ref<BiasHealthRemoteConfig> biasHealth;  // gives enemies more health if the player is too weak

private:
    void OnCreate() override;
    std::vector<engine::Ref<engine::Asset>> lstRemoteConfigObjects() const;  // the three assets above
    void FetchDataAsync();
    void FetchComplete(engine::RemoteConfig::Outcome outcome);
    engine::Routine<> WaitForFetchRetry();
    void EnableAutoFetch();    // from now on, fetches the values whenever some of them have changed
    void SyncRemoteConfigs();  // copies the values from the service into the assets

    engine::RemoteConfig::Values defaultConfigs;  // what the assets' files contain
    int retryCount = 0;                           // how often a fetch has been repeated in this run
    bool autoFetchEnabled = false;  // whether the service tells the game when values have changed
};

}  // namespace Orvale
