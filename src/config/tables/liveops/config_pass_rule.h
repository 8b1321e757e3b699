#pragma once

#include "config/config_data_table.h"
#include "terms/event_id.h"
#include "terms/pass_premium_type.h"

// What the passes' screens say. Lines are separated by ";" in one cell.
namespace Orvale {

struct ConfigPassRuleRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    std::string Rule;
    int eventId = 0;  // an EventID
};

class ConfigPassRule : public VAzaveziru::GConfigDataTable<ConfigPassRuleRecord> {
public:
    std::vector<std::string> GetRuleByEventId(EventID eventId) const;

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

struct ConfigPassBenefitsRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string Description;
    std::string Reward;
    std::string Value;
    int eventId = 0;
    std::string passType;

    PassPremiumType PassType = PassPremiumType::None;
    void ParseData();
};

// What each kind of pass brings.
class ConfigPassBenefits : public VAzaveziru::GConfigDataTable<ConfigPassBenefitsRecord> {
public:
    using Lines = std::vector<std::string>;

    std::vector<ConfigPassBenefitsRecord*> GetConfigByEventId(EventID eventId,
                                                              PassPremiumType passType) const;

    // Of the first of these rows; nothing without one.
    Lines GetBenefitsByEventId_PassType(EventID eventId, PassPremiumType passType) const;
    Lines GetRewardByEventId_PassType(EventID eventId, PassPremiumType passType) const;
    Lines GetRewardValueByEventId_PassType(EventID eventId, PassPremiumType passType) const;

private:
    void OnDataLoaded() override;
    Lines LinesOf(std::string ConfigPassBenefitsRecord::*column, EventID eventId,
                  PassPremiumType passType) const;
};

}  // namespace Orvale
