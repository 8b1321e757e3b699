#include "services/analytics/firebase_remote_config.h"

#include <algorithm>
#include <cmath>

#include "battle/bias_health_controller.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "services/ads/interstitial_ad_controller.h"
#include "services/ads/rewarded_ad_controller.h"

namespace Orvale {

DESCRIBE(FirebaseRemoteConfig, interstitialAds, rewardedAds, biasHealth)

using engine::Format, engine::RemoteConfig;

namespace {

constexpr int kMostRetries = 5;  // in one run

std::string TextOf(const engine::Field& field, const engine::Asset& asset) {
    const engine::Value value = field.type->write(field.In(&asset));
    return value.IsText() ? value.AsText() : value.ToJson();
}

// Copies the remote values into the asset. A field without a remote value stays as it is. The values are
// texts of the same form as in the cells of the game's tables.
void UpdateConfigObject(engine::Asset& asset) {
    asset.DynamicType().EachField([&](const engine::Field& field) {
        const RemoteConfig::Found found = RemoteConfig::Current().Get(field.name);
        if (found.source != RemoteConfig::Source::Remote) return;
        field.type->readCell(field.In(&asset), found.text);
        engine::log::Info(Format("--> remote config: set {0} value {1}", field.name, TextOf(field, asset)));
    });
}

}  // namespace

std::vector<engine::Ref<engine::Asset>> FirebaseRemoteConfig::lstRemoteConfigObjects() const {
    return {interstitialAds, rewardedAds, biasHealth};
}

// Notes the defaults, which the assets still contain. Then copies the values that the service remembers from
// earlier runs into the assets, so that these values count before the first fetch.
void FirebaseRemoteConfig::OnCreate() {
    for (const auto& asset : lstRemoteConfigObjects())
        asset->DynamicType().EachField(
            [&](const engine::Field& field) { defaultConfigs[field.name] = TextOf(field, *asset); });
    SyncRemoteConfigs();
}

void FirebaseRemoteConfig::SyncRemoteConfigs() {
    try {
        for (const auto& asset : lstRemoteConfigObjects()) UpdateConfigObject(*asset);
    } catch (const std::exception& error) {
        return engine::log::Error(std::string("--> remote config: ") + error.what());
    }
    OnRemoteConfigSynced->Raise();
}

void FirebaseRemoteConfig::DisplayData() const {
    engine::log::Info("--> remote config: current Data:");
    for (const auto& asset : lstRemoteConfigObjects())
        asset->DynamicType().EachField([&](const engine::Field& field) {
            engine::log::Info(Format("--> remote config: {0} : {1}", field.name, TextOf(field, *asset)));
        });
}

// ---- Fetching

void FirebaseRemoteConfig::Init() {
    RemoteConfig::Current().SetDefaults(defaultConfigs, [self = engine::Ref(this)](bool isDone) {
        if (!self) return;
        if (isDone) return self->FetchDataAsync();
        engine::log::Error("--> firebase: SetDefaultsAsync failed, skipping fetch");
    });
}

void FirebaseRemoteConfig::FetchDataAsync() {
    RemoteConfig::Current().Fetch([self = engine::Ref(this)](RemoteConfig::Outcome outcome) {
        if (self) self->FetchComplete(outcome);
    });
}

void FirebaseRemoteConfig::FetchComplete(RemoteConfig::Outcome outcome) {
    using enum RemoteConfig::Outcome;
    if (outcome == Pending) return engine::log::Info("--> firebase: latest Fetch call still pending.");
    if (outcome != Success) {
        // "Throttled" means that the game has asked too often.
        engine::log::Warning(outcome == Invalid ? "--> firebase: fetch failed FetchFailureReason = invalid"
                             : outcome == Throttled ? "--> firebase: fetch throttled"
                                                    : "--> firebase: fetch failed for unknown reason");
        if (retryCount < kMostRetries) StartRoutine(WaitForFetchRetry());
        return;
    }
    // The values that were fetched count only after Activate.
    RemoteConfig::Current().Activate([self = engine::Ref(this)](bool isDone) {
        if (!self) return;
        if (!isDone) return engine::log::Error("--> remote config: error activate async");
        engine::log::Info("--> remote config: remote data loaded and ready");
        self->SyncRemoteConfigs();
        if (!std::exchange(self->autoFetchEnabled, true)) self->EnableAutoFetch();
    });
}

// Waits 2 seconds before the first retry, and twice as long before each further one.
engine::Routine<> FirebaseRemoteConfig::WaitForFetchRetry() {
    const auto isOnline = [] { return DSystem::instance()->isNetworkAvailable(); };
    co_await engine::Until(isOnline);
    ++retryCount;
    co_await engine::Seconds(std::exp2(static_cast<float>(retryCount)));
    co_await engine::Until(isOnline);  // the network may have gone again
    FetchDataAsync();
}

void FirebaseRemoteConfig::EnableAutoFetch() {
    engine::log::Info("--> firebase: enabling auto-fetch");
    RemoteConfig::Current().Listen([self = engine::Ref(this)](const RemoteConfig::Change& change) {
        if (!self) return;
        if (!change.error.empty())
            return engine::log::Error("--> firebase: error occurred while listening: " + change.error);
        engine::log::Info("--> firebase: auto-fetch has received a new config. Updated keys: " +
                          engine::Join(change.keys, ", "));
        self->FetchDataAsync();
    });
}

}  // namespace Orvale
