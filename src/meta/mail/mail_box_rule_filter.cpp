#include "meta/mail/mail_box_rule_filter.h"

#include <algorithm>

#include "core/build_info.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

namespace {

struct MailRule {
    std::string_view code;  // "_HIGHER" or "_LOWER" may follow; else both numbers must be equal
    double (*ofPlayer)();   // the player's number, which is compared with the number of the rule
};

DSystem& Game() { return *DSystem::instance(); }

constexpr MailRule kMailRules[] = {
    {"INSTALL_DAY", [] { return double(Game().InstallDay()); }},  // days since the first start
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
    // "organic" players have installed the game without an advertisement.
    if (code == "TARGET_USER")
        return value == (Game().userData->appsflyerMediaSource.empty() ? "organic" : "non-organic");
    for (const MailRule& rule : kMailRules) {
        if (!code.starts_with(rule.code)) continue;
        const bool isMoney = rule.code == "TOTAL_DOLAR_SPEND";
        const auto number = engine::ParseReal<double>(value);
        const bool mustBeWhole = !isMoney;
        if (!number || (mustBeWhole && !engine::ParseInt(value))) return false;
        // The money that the player has spent is stored as a float. Only another float can be equal to it.
        const double wanted = isMoney ? static_cast<float>(*number) : *number;
        const double has = rule.ofPlayer();
        const std::string_view comparison = std::string_view(code).substr(rule.code.size());
        if (comparison.empty()) return has == wanted;
        if (comparison == "_HIGHER") return has > wanted;
        return comparison == "_LOWER" && has < wanted;
    }
    return false;
}

}  // namespace Orvale
