#pragma once

#include "config/config_data_table.h"
#include "terms/event_id.h"
#include "terms/pass_premium_type.h"

// The texts on the screens of the season passes. A cell can contain several values, separated by ";".
namespace Orvale {

struct ConfigPassRuleRecord {
    DESCRIBED_RECORD()
    int Id = 0;
    std::string Rule;  // text ids, one for each line
    int eventId = 0;   // the pass, as an EventID
};

// The rules that a pass's screen explains.
class ConfigPassRule : public VAzaveziru::GConfigDataTable<ConfigPassRuleRecord> {
public:
    std::vector<std::string> GetRuleByEventId(EventID eventId) const;  // text ids; none for an unknown pass

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

struct ConfigPassBenefitsRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string Description;  // text ids, one for each benefit
    std::string Reward;       // kinds of rewards, such as "Gold;Box"
    // The rarity or the box of each kind in `Reward`, such as "0;PREMIUM". A kind without either has 0.
    std::string Value;
    int eventId = 0;       // the pass, as an EventID
    std::string passType;  // the name of a PassPremiumType

    PassPremiumType PassType = PassPremiumType::None;  // `passType`, converted by ParseData
    void ParseData();
};

// What a player gets for buying a pass, which is sold as Premium and as the more expensive Premium_Plus. Each
// of these offers has two rows, because the screen shows two lines of rewards. Only the first row has a
// Description.
class ConfigPassBenefits : public VAzaveziru::GConfigDataTable<ConfigPassBenefitsRecord> {
public:
    using Lines = std::vector<std::string>;  // the values of one cell

    std::vector<ConfigPassBenefitsRecord*> GetConfigByEventId(EventID eventId,
                                                              PassPremiumType passType) const;

    // The next three functions split a cell of the first row for this pass and type. Without such a row, they
    // return an empty list.
    Lines GetBenefitsByEventId_PassType(EventID eventId, PassPremiumType passType) const;
    Lines GetRewardByEventId_PassType(EventID eventId, PassPremiumType passType) const;
    Lines GetRewardValueByEventId_PassType(EventID eventId, PassPremiumType passType) const;

private:
    void OnDataLoaded() override;
    // The cell in `column`, split at ";".
    Lines LinesOf(std::string ConfigPassBenefitsRecord::*column, EventID eventId,
                  PassPremiumType passType) const;
};

}  // namespace Orvale
