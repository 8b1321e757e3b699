#include "config/tables/guns/config_weapon_skin_extend.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"
#include "skills/frame/skill_manager.h"
#include "terms/damage_type.h"

namespace Orvale {

DESCRIBE(WeaponSkinExtendRecord, picName, index, extend)
CONFIG_TABLE(ConfigWeaponSkinExtend)

namespace {

// Returns the newer skill with this name or number, or DamageType::Normal if there is none. Capital letters
// don't matter. Older skills have keywords of their own, which ReadEntry knows.
DamageType NewSkillNamed(std::string_view keyword) {
    static const std::set<DamageType> newSkills = DUtil::GetNewSkillNames();
    const auto* member = DescribedEnum(DamageType{}).Find(keyword);
    const auto value = member ? member->value : engine::ParseInt<std::int64_t>(keyword).value_or(0);
    const auto skill = newSkills.find(static_cast<DamageType>(value));
    return skill == newSkills.end() ? DamageType::Normal : *skill;
}

// Notes which bundle the game must load for a skin such as "AK47_1".
void AddSkillBundle(const std::string& skin, const std::string& bundle) {
    auto& bundles = BundleUtil::weaponSkinHaveSkillBunlde();
    if (bundles.contains(skin)) throw engine::Error(skin + " has two skill bundles");
    bundles[skin] = bundle;
}

}  // namespace

void WeaponSkinExtendRecord::ParseData() {
    for (const std::string& entry : engine::Split(extend, "|", engine::EmptyParts::Drop)) {
        const std::vector<std::string> parts = engine::Split(entry, ":");
        const std::string& keyword = parts[0];
        const auto values = std::span(parts).subspan(1);
        const DamageType skill = NewSkillNamed(keyword);
        if (skill != DamageType::Normal) {
            // Has no effect, because the game has no sets of skills any more (ConfigSkillSet).
            SkillManager::AddGunIntoSet(skill, picName, index);
            ReadEntry(skill, values);
        } else if (keyword == "bundle") {
            if (values.empty()) throw engine::Error("the skill bundle has no name");
            skillBundleName = values[0];
            AddSkillBundle(picName + "_" + std::to_string(index), skillBundleName);
        } else if (!ReadEntry(keyword, values)) {
            unknownSkills.push_back(keyword);
        }
    }
}

void ConfigWeaponSkinExtend::OnDataLoaded() {
    BundleUtil::weaponSkinHaveSkillBunlde().clear();
    RebuildIndexField("picName");
    ParseRecords();
}

WeaponSkinExtendRecord* ConfigWeaponSkinExtend::GetSkinRecord(std::string_view picName, int index) const {
    return FindFirst([&](const auto& skin) { return skin.index == index && skin.picName == picName; });
}

}  // namespace Orvale
