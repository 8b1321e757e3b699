#pragma once

#include <set>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// All skins with the same skill once formed a set, which the player could collect.
struct SkillSetRecord {
    DESCRIBED_RECORD()
    std::string skillType;  // the name of a DamageType
    std::string name;
    std::string desc;
};

// The game has no such sets any more. So both look-ups always find nothing, even if the table has rows.
class ConfigSkillSet : public VAzaveziru::GConfigDataTable<SkillSetRecord> {
public:
    std::set<std::string> skills;  // the `skillType` of each row

    bool Has(std::string_view) const { return false; }
    SkillSetRecord* Get(std::string_view) const { return nullptr; }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
