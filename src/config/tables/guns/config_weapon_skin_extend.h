#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"
#include "config/tables/guns/skin_skills.h"

namespace Orvale {

// The skills of a skin. ParseData reads them from `extend` into the fields of SkinSkills.
struct WeaponSkinExtendRecord : SkinSkills {
    DESCRIBED_RECORD()
    std::string picName;  // the gun
    int index = 0;        // the index of the skin in ConfigWeaponSkin
    // Entries such as "spear:5:3:10|bundle:Skill_Spear". An entry begins with the name of the skill, and the
    // skill's values follow. "bundle" names the bundle with the models and effects of the skills.
    std::string extend;
    std::vector<std::string> unknownSkills;  // names in `extend` that no skill has; they have no effect

    void ParseData();
};

class ConfigWeaponSkinExtend : public VAzaveziru::GConfigDataTable<WeaponSkinExtendRecord> {
public:
    WeaponSkinExtendRecord* GetSkinRecord(std::string_view picName, int index) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
