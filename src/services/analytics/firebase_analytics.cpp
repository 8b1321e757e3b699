#include "services/analytics/firebase_analytics.h"

#include <algorithm>

#include "core/build_info.h"
#include "engine/data/wall_clock.h"
#include "engine/services/analytics.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/analytics/apps_flyer_manager.h"

namespace Orvale {

using engine::ToText;

namespace {

const DSystem& WholeGame() { return *DSystem::instance(); }
const DataNetworkTransfer::UserData& Player() { return *WholeGame().userData; }
std::string OrNull(const std::string& text) { return text.empty() ? "null" : text; }

// All properties. Analytics knows them by these names, so misspelt ones must stay.
struct UserProperty {
    std::string_view name;
    std::string (*value)();
};
constexpr UserProperty kUserProperties[] = {
    {"user_type", [] { return std::string(WholeGame().IsFreeUser() ? "free" : "paid"); }},
    {"build_environment", [] { return std::string(BuildInfo::BuildFlavor); }},
    {"install_days", [] { return ToText(WholeGame().InstallDay()); }},
    {"purchased_count", [] { return ToText(Player().purchasedCount); }},
    {"total_spend", [] { return ToText(Player().purchasedMoney); }},
    {"average_paid_amout", [] { return ToText(WholeGame().AveragePaidAmount()); }},
    {"new_user_version", [] { return ToText(Player().newUserVersion); }},
    {"user_cheat", [] { return std::string(Player().isCheatingUser ? "cheatinguser" : "normaluser"); }},
    {"media_source", [] { return OrNull(Player().appsflyerMediaSource); }},
    {"is_first_launch", [] { return OrNull(Player().appsflyerIsFirstLaunch); }},
    {"af_status", [] { return OrNull(Player().appsflyerStatus); }},
    {"campaign", [] { return OrNull(Player().appsflyerCampaignName); }},
    {"campaign_id", [] { return OrNull(Player().appsflyerCampaignID); }},
    {"af_siteid", [] { return OrNull(Player().appsflyerSiteID); }},
    {"appsflyer_id", [] { return AppsFlyerManager::instance()->GetAppsFlyerId(); }},
    {"user_type_ltv",
     [] { return std::string(ToText(static_cast<User_LTVType>(WholeGame().GetUserTypeLTV()))); }},
    {"last_active_day", [] { return engine::WallClock::Now().ToText("yyyy-MM-dd HH:mm:ss"); }}};

void SetProperties(std::initializer_list<std::string_view> names) {
    for (const std::string_view name : names)
        engine::Analytics::Current().SetUserProperty(
            std::string(name), std::ranges::find(kUserProperties, name, &UserProperty::name)->value());
}

}  // namespace

void FirebaseAnalytics::SetPropertiesAll() {
    engine::Analytics::Current().SetUserId(WholeGame().GetUserId());
    SetProperties({"build_environment", "user_type", "install_days", "purchased_count", "total_spend",
                   "average_paid_amout", "new_user_version", "user_cheat"});
    SetPropertiesAppsflyer();
}

void FirebaseAnalytics::SetPropertiesAppsflyer() {
    SetProperties({"media_source", "is_first_launch", "af_status", "campaign", "campaign_id", "af_siteid"});
}

void FirebaseAnalytics::SetPropertiesAdvance() {
    SetProperties({"appsflyer_id", "user_type_ltv", "purchased_count", "last_active_day"});
}

void FirebaseAnalytics::SetPropertiesPurchase() {
    SetProperties({"total_spend", "average_paid_amout", "user_type_ltv", "purchased_count"});
}

}  // namespace Orvale
