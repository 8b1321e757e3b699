#pragma once

#include <set>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

struct SkillSetRecord {
    DESCRIBED_RECORD()
    std::string skillType;  // the name of a DamageType
    std::string name;
    std::string desc;
};

// Skills that could be collected as sets. The game has no such sets any more, so look-ups find none.
class ConfigSkillSet : public VAzaveziru::GConfigDataTable<SkillSetRecord> {
public:
    std::set<std::string> skills;

    bool Has(std::string_view) const { return false; }
    SkillSetRecord* Get(std::string_view) const { return nullptr; }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
