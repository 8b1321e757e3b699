#include "services/auto_detect_country.h"

#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/net/web_request.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "net/json_answer.h"
#include "net/network_infos.h"
#include "services/analytics/firebase_crashlytics.h"

namespace Orvale {

namespace {

constexpr float kLongestWaitForCountry = 300;  // seconds

// The address of the web service; empty if there is none.
std::string CountryServer() { return NetworkInfos::SafeUrl(NetworkInfos::Servers().getCountryCodeURL); }

// The country code in the service's answer; empty if the request has failed or the answer has no country.
std::string CountryIn(const engine::WebRequest& request) {
    if (!request.Succeeded()) return {};
    const engine::Value answer = ReadJsonAnswer(engine::Trim(request.Body()));
    const engine::Value* code = answer.Find("countryCode");
    return code && code->IsText() ? code->AsText() : "";
}

void TakeCountry(const engine::WebRequest& request) {
    *AutoDetectCountry::completedGetCountryCode = true;
    const std::string code = CountryIn(request);
    if (code.empty()) return engine::log::Warning("The country is not known: " + request.Error());
    DSystem& game = *DSystem::instance();
    game.countryAutoDetect = code;
    game.isAutoCountry = true;  // lets the game use this country for the player if he has none yet
    if (code == "KR") *AutoDetectCountry::AutoCountryUseLanguages = CountryUseLanguages::KR;
}

engine::Routine<> DetectCountry() {
    co_await engine::Until([] { return DSystem::instance()->isNetworkAvailable(); });
    // "bm3d" is the game's short name. Log puts it before each text, so this text begins with it twice.
    FirebaseCrashlytics::Log("bm3d: GetCountryCode");
    engine::WebRequests::Send({.url = CountryServer()}, TakeCountry);
}

}  // namespace

void AutoDetectCountry::StartGetCountryCode() {
    *completedGetCountryCode = false;
    if (!CountryServer().empty()) DSystem::instance()->StartRoutine(DetectCountry());
}

void AutoDetectCountry::GetCountryCode(std::function<void(const std::string& code)> onEnd) {
    const std::string url = CountryServer();
    if (url.empty()) {
        // Callers expect the answer in a later frame, as from the web.
        engine::Timer::AfterReal(0, [onEnd] { onEnd(kNoCountry); });
        return;
    }
    engine::WebRequests::Send(
        {.url = url, .timeout = kLongestWaitForCountry}, [onEnd](const engine::WebRequest& request) {
            const std::string code = CountryIn(request);
            // Both texts are logged as warnings, although nothing is wrong if the country is known.
            engine::log::Warning(code.empty() ? "Took too long or error: " + request.Error()
                                              : "Get country code = " + code);
            onEnd(code.empty() ? kNoCountry : code);
        });
}

}  // namespace Orvale
