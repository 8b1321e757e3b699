#include "unused/shop/campaign_ltv_rule.h"

#include <algorithm>

#include "core/util/parsing.h"
#include "engine/text/format.h"
#include "game/d_system.h"

namespace Orvale {

using engine::Value;

namespace {

int IntegerIn(const Value& object, std::string_view member, int missing) {
    const Value* value = object.Find(member);
    return value ? static_cast<int>(value->AsInteger()) : missing;
}

CampaignLTVRuleRecord ReadRule(const Value& rule) {
    const auto text = [&](std::string_view member) { return rule.Find(member)->AsText(); };
    CampaignLTVRuleRecord record{.mediaSource = text("src"),
                                 .campaignName = text("cpnNa"),
                                 .campaignId = text("cpnId"),
                                 .ingameEventName = text("evt"),
                                 .timelifeInHour = IntegerIn(rule, "timelife", 24),
                                 .priorityOffer = IntegerIn(rule, "priorityOffer", 0) == 1};
    if (const Value* replaced = rule.Find("replaceiap"))
        for (const Value& product : replaced->AsList())
            record.listIapReplace.push_back({IntegerIn(product, "idx", 0), product.Find("sku")->AsText()});
    return record;
}

}  // namespace

bool CampaignLTVRuleRecord::Fits(std::string_view source, std::string_view id, std::string_view name) const {
    return !mediaSource.empty() && mediaSource == source &&
           (campaignId.empty() || campaignId == id || name.find(campaignName) != name.npos);
}

std::string CampaignLTVRuleRecord::ToStr() const {
    return engine::Format("( {0} ; {1} + {2} )", mediaSource, campaignId, ingameEventName);
}

CampaignLTVRule::CampaignLTVRule(std::string_view rules) {
    const auto read = DUtil::JsonIn(rules);
    const Value* root = read ? read->Find("root") : nullptr;
    if (!root) return;
    for (const Value& rule : root->AsList()) allcampaignLTVRules.push_back(ReadRule(rule));
}

const CampaignLTVRuleRecord* CampaignLTVRule::GetIngameEventName(std::string_view source, std::string_view id,
                                                                 std::string_view name) const {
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
    return packId != idGunPackPermanentForUnpaidUser || (!game.IsPaidUser() && game.InstallDay() >= 1);
}

}  // namespace Orvale
