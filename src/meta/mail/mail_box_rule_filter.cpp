#include "meta/mail/mail_box_rule_filter.h"

#include <algorithm>

#include "core/build_info.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

struct MailRule {
    std::string_view code;  // also with "_HIGHER" and "_LOWER" after it
    double (*ofPlayer)();
};

DSystem& Game() { return *DSystem::instance(); }

constexpr MailRule kMailRules[] = {
    {"INSTALL_DAY", [] { return double(Game().InstallDay()); }},
    {"GAME_LEVEL", [] { return double(Game().level()); }},
    {"MAX_MISSION", [] { return double(Game().GetHighestMissionID()); }},
    {"GAME_VERSION", [] { return double(BuildInfo::BuildNumber); }},
    {"TOTAL_DOLAR_SPEND", [] { return double(Game().userData->purchasedMoney); }}};

}  // namespace

bool MailBoxRuleFilter::IsMatchFilters(const std::vector<DataObject::DbItemDataFilter>& rules) {
    return std::ranges::all_of(rules, [](const auto& rule) { return IsMatchFilter(rule.code, rule.value); });
}

bool MailBoxRuleFilter::IsMatchFilter(const std::string& code, const std::string& value) {
    if (code == "USER_TYPE") return value == (Game().IsFreeUser() ? "free" : "paid");
    if (code == "TARGET_USER")
        return value == (Game().userData->appsflyerMediaSource.empty() ? "organic" : "non-organic");
    for (const MailRule& rule : kMailRules) {
        if (!code.starts_with(rule.code)) continue;
        const bool isMoney = rule.code == "TOTAL_DOLAR_SPEND";
        const auto number = engine::ParseReal<double>(value);
        if (!number || (!isMoney && !engine::ParseInt(value))) return false;
        const double wanted = isMoney ? static_cast<float>(*number) : *number;
        const double has = rule.ofPlayer();
        const std::string_view how = std::string_view(code).substr(rule.code.size());
        return how.empty()        ? has == wanted
               : how == "_HIGHER" ? has > wanted
               : how == "_LOWER"  ? has < wanted
                                  : false;
    }
    return false;
}

}  // namespace Orvale
