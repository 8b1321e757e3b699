/*
 * Supplies the lists of texts and rewards for the screens of the passes. Rules are chosen by the
 * pass alone, benefits by the pass and its type. The three getters for benefits differ only in the
 * column that they hand to LinesOf, which finds the row and splits the cell.
 */
#include "config/tables/liveops/config_pass_rule.h"

#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ConfigPassRuleRecord, Id, Rule, eventId)
DESCRIBE(ConfigPassBenefitsRecord, id, Description, Reward, Value, eventId, passType)
CONFIG_TABLE(ConfigPassRule)
CONFIG_TABLE(ConfigPassBenefits)

std::vector<std::string> ConfigPassRule::GetRuleByEventId(EventID eventId) const {
    // The column holds a plain number, so the enum value is converted before the comparison.
    const auto* row = FindFirst([&](const auto& rule) { return rule.eventId == engine::Index(eventId); });
    return row ? engine::Split(row->Rule, ";") : std::vector<std::string>();
}

void ConfigPassBenefitsRecord::ParseData() { PassType = engine::ParseEnum<PassPremiumType>(passType); }

void ConfigPassBenefits::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

std::vector<ConfigPassBenefitsRecord*> ConfigPassBenefits::GetConfigByEventId(
    EventID eventId, PassPremiumType passType) const {
    // This compares the parsed PassType, not the text column, so the rows must have been parsed on
    // loading.
    return FindAll(
        [&](const auto& row) { return row.eventId == engine::Index(eventId) && row.PassType == passType; });
}

ConfigPassBenefits::Lines ConfigPassBenefits::LinesOf(std::string ConfigPassBenefitsRecord::*column,
                                                      EventID eventId, PassPremiumType passType) const {
    const auto rows = GetConfigByEventId(eventId, passType);
    // Only the first matching row in table order is read, so moving rows can change the result. A
    // cell "Gold;Box" becomes two values.
    return rows.empty() ? Lines() : engine::Split(rows.front()->*column, ";");
}

ConfigPassBenefits::Lines ConfigPassBenefits::GetBenefitsByEventId_PassType(EventID eventId,
                                                                            PassPremiumType passType) const {
    return LinesOf(&ConfigPassBenefitsRecord::Description, eventId, passType);
}
ConfigPassBenefits::Lines ConfigPassBenefits::GetRewardByEventId_PassType(EventID eventId,
                                                                          PassPremiumType passType) const {
    return LinesOf(&ConfigPassBenefitsRecord::Reward, eventId, passType);
}
ConfigPassBenefits::Lines ConfigPassBenefits::GetRewardValueByEventId_PassType(
    EventID eventId, PassPremiumType passType) const {
    // This reads the same row as GetRewardByEventId_PassType, so the positions in both lists
    // correspond: with "Gold;Box" and "0;PREMIUM", PREMIUM belongs to Box.
    return LinesOf(&ConfigPassBenefitsRecord::Value, eventId, passType);
}

}  // namespace Orvale
