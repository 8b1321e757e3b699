#include "services/analytics/apps_flyer_manager.h"

#include "core/build_info.h"
#include "engine/core/log.h"
#include "engine/host/device.h"
#include "engine/services/analytics.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "net/json_answer.h"
#include "services/analytics/ab_test_manager.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

using engine::Attribution, engine::Value;

namespace {

// The save keeps all values of the service as texts.
std::string TextForSave(const Value& value) {
    if (value.IsText()) return value.AsText();
    if (value.IsBool()) return engine::ToText(value.AsBool());
    return value.ToJson();
}

}  // namespace

void AppsFlyerManager::Init() {
    if (std::exchange(isInited, true)) return;
    Attribution::Current().Start([](const Attribution::Origin& origin) {
        if (origin.isKnown) return instance()->onConversionDataSuccess(origin.text);
        engine::log::Info("onConversionDataFail " + origin.text);
    });
}

std::string AppsFlyerManager::GetAppsFlyerId() const { return Attribution::Current().InstallId(); }
bool AppsFlyerManager::IsOrganicUser() const {
    return GameHub::instance()->userData->appsflyerMediaSource.empty();
}

// Copies the origin of the player from the service's JSON into his save. The data is personal, so the log
// only says that it has come.
void AppsFlyerManager::onConversionDataSuccess(const std::string& data) {
    engine::log::Info("onConversionDataSuccess");
    FirebaseCrashlytics::Log("start onConversionDataSuccess");
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    const std::pair<const char*, std::string&> fields[] = {{"media_source", user.appsflyerMediaSource},
                                                           {"is_first_launch", user.appsflyerIsFirstLaunch},
                                                           {"af_status", user.appsflyerStatus},
                                                           {"campaign", user.appsflyerCampaignName},
                                                           {"campaign_id", user.appsflyerCampaignID}};
    const Value answer = ReadJsonAnswer(data);
    for (const auto& [key, field] : fields) {
        const Value* value = answer.Find(key);
        if (value && !value->IsNull()) field = TextForSave(*value);
    }
}

AppsFlyerManager::Parameters AppsFlyerManager::trackRichEvent(const std::string& name, Parameters parameters,
                                                              std::vector<std::string> ids) {
    static const std::string model = engine::Device::Current().model;
    parameters["ab_test_info"] = ABTestManager::ToAFLLog();
    parameters["app_version"] = BuildInfo::BuildVersion;
    parameters["device_model"] = model;
    engine::Analytics::Current().Log({name, parameters, engine::EventReceiver::Attribution, std::move(ids)});
    return parameters;
}

void AppsFlyerManager::trackAdRevenue(const std::string& network, double revenue, Parameters additional) {
    Parameters parameters{{"network", network},
                          {"mediation", "house"},
                          {"currency", "USD"},
                          {"revenue", engine::ToText(revenue)}};
    for (const auto& [key, value] : additional) parameters[key] = value;
    engine::Analytics::Current().Log(
        {"ad_revenue", std::move(parameters), engine::EventReceiver::Attribution});
}

}  // namespace Orvale
