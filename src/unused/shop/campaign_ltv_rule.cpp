/*
 * Reads offer rules from JSON and finds the one that fits the campaign a player came from. The
 * constructor turns each entry under "root" into a record, and GetIngameEventName asks the records
 * in turn whether they fit. A separate check decides whether one particular pack is shown to a
 * player.
 */
#include "unused/shop/campaign_ltv_rule.h"

#include <algorithm>

#include "engine/text/format.h"
#include "game/d_system.h"
#include "unused/shop/server_words.h"

namespace Orvale {

using engine::Value, ServerWords::ListIn, ServerWords::NumberIn, ServerWords::WordIn;

namespace {

// A missing lifetime becomes 24 hours, and priorityOffer is on only for exactly 1. The crtPrice of
// a replacement isn't read here and stays 0.
CampaignLTVRuleRecord ReadRule(const Value& rule) {
    CampaignLTVRuleRecord record{.mediaSource = WordIn(rule, "src"),
                                 .campaignName = WordIn(rule, "cpnNa"),
                                 .campaignId = WordIn(rule, "cpnId"),
                                 .ingameEventName = WordIn(rule, "evt"),
                                 .timelifeInHour = NumberIn(rule, "timelife", 24),
                                 .priorityOffer = NumberIn(rule, "priorityOffer") == 1};
    for (const Value& product : ListIn(rule, "replaceiap"))
        record.listIapReplace.push_back({NumberIn(product, "idx"), WordIn(product, "sku")});
    return record;
}

}  // namespace

// The source must be given and equal. Then an empty id, an equal id or a name that contains
// campaignName is enough: a rule with id "7" and name "US" fits id "9" named "US_summer". An empty
// campaignName is found in any name, so such a rule fits whatever the id.
bool CampaignLTVRuleRecord::Fits(std::string_view source, std::string_view id, std::string_view name) const {
    return !mediaSource.empty() && mediaSource == source &&
           (campaignId.empty() || campaignId == id || name.find(campaignName) != name.npos);
}

std::string CampaignLTVRuleRecord::ToStr() const {
    return engine::Format("( {0} ; {1} + {2} )", mediaSource, campaignId, ingameEventName);
}

CampaignLTVRule::CampaignLTVRule(std::string_view rules) {
    const Value read = DUtil::JsonIn(rules).value_or(Value());
    for (const Value& rule : ListIn(read, "root")) allcampaignLTVRules.push_back(ReadRule(rule));
}

const CampaignLTVRuleRecord* CampaignLTVRule::GetIngameEventName(std::string_view source, std::string_view id,
                                                                 std::string_view name) const {
    // Order decides between rules that overlap, so narrow ones belong before broad ones. The
    // result points into the list and is good only until that list changes or goes away.
    const auto rule = std::ranges::find_if(allcampaignLTVRules,
                                           [&](const auto& rule) { return rule.Fits(source, id, name); });
    return rule == allcampaignLTVRules.end() ? nullptr : &*rule;
}

std::string CampaignLTVRule::ToStr() const {
    if (allcampaignLTVRules.empty()) return "nullorempty";
    std::string text;
    for (const CampaignLTVRuleRecord& rule : allcampaignLTVRules) text += rule.ToStr();
    return text;
}

bool SpecialCondition::IsShowPackForUnpaidUser(int packId) {
    const DSystem& game = *DSystem::instance();
    // Install day 0 hides the special pack; from day 1 it shows as long as the player hasn't paid.
    // Other ids pass at the first test.
    return packId != idGunPackPermanentForUnpaidUser || (!game.IsPaidUser() && game.InstallDay() >= 1);
}

}  // namespace Orvale
