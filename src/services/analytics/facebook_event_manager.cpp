#include "services/analytics/facebook_event_manager.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"

namespace Orvale {

using engine::Analytics, engine::EventReceiver, engine::SettingsStore, engine::ToText;

namespace {

constexpr const char* KEY_ADREV_SUM_VALUE = "_adrevsumvalue";
constexpr float kLeastRevenue = 0.2f;  // dollars

// Adds what an ad has earned to the sum in the settings store. When the sum is large enough for a report,
// this function returns it and begins a new sum. Until then it returns 0.
float AddToRevenue(float revenue) {
    const float sum =
        engine::ParseReal<float>(SettingsStore::GetText(KEY_ADREV_SUM_VALUE)).value_or(0) + revenue;
    if (sum < kLeastRevenue) {
        SettingsStore::SetText(KEY_ADREV_SUM_VALUE, ToText(sum));
        return 0;
    }
    SettingsStore::Delete(KEY_ADREV_SUM_VALUE);
    return sum;
}

}  // namespace

FacebookEventManager::~FacebookEventManager() = default;

void FacebookEventManager::Init() {
    if (isFBLogin) return;
    Analytics::Current().Start(EventReceiver::Social, {}, [this](const std::string& failure) {
        isFBLogin = failure.empty();
        LogEvent("Start game", /*valueToSum=*/1.0f, {{"TimeFromStart", ToText(engine::Time::UnscaledNow())}});
    });
}

void FacebookEventManager::LogEvent(const std::string& name, std::optional<float> valueToSum,
                                    Parameters parameters) {
    if (!isFBLogin) return;
    if (valueToSum) parameters["valueToSum"] = ToText(*valueToSum);
    const bool isTest = DSystem::instance()->isUsedLogAsDebugging;
    Analytics::Current().Log(
        {(isTest ? "[QCTesting] " : "") + name, std::move(parameters), EventReceiver::Social});
}

void FacebookEventManager::LogPurchase(const std::string& price, const std::string& currency,
                                       const std::string& product, bool isAdRevenue) {
    float paid = engine::ParseReal<float>(price).value_or(0);
    // If the sum is due before the network can take events, the sum is lost.
    if (paid > 0 && isAdRevenue) paid = AddToRevenue(paid);
    if (paid <= 0 || !isFBLogin) return;
    Analytics::Current().Log({"purchase",
                              {{"IapPrice", ToText(paid)},
                               {"IapCurrency", currency},
                               {"IapPackageId", product},
                               {"fb_currency", currency},
                               {"fb_iap_product_id", product}},
                              EventReceiver::Social});
}

}  // namespace Orvale
