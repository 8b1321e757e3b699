#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"
#include "config/tables/guns/skin_skills.h"

namespace Orvale {

// The skills of one skin, written as "spear:5:3:10|hint_us:17". An entry is a keyword of SkinSkills or, for
// the newer generation, the skill's name; its values follow.
struct WeaponSkinExtendRecord : SkinSkills {
    DESCRIBED_RECORD()
    std::string picName;  // of the gun
    int index = 0;        // of the skin
    std::string extend;
    std::vector<std::string> unknownSkills;  // misspelt ones, say: the skin goes without them

    void ParseData();
};

class ConfigWeaponSkinExtend : public VAzaveziru::GConfigDataTable<WeaponSkinExtendRecord> {
public:
    WeaponSkinExtendRecord* GetSkinRecord(std::string_view picName, int index) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
