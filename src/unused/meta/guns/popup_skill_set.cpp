/*
 * Shows which skins and gloves share a skill, and how many of them the player owns. SkillSetButton
 * finds the set of a gun or gloves, writes it to the static PopupSkillSet::skillType, then shows a
 * count or hides. PopupSkillSet::PreRender reads that same static, so it must be set before the
 * popup renders, by the button or by CheckSkillSetFor. Name and description come from a config row
 * that may be absent, and then both stay blank.
 */
#include "unused/meta/guns/popup_skill_set.h"

#include <algorithm>
#include <span>

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_skill_set.h"
#include "core/util/markup.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(SkillSetItemUI, ownedObj, checkObj, itemNameLb, itemImg)
DESCRIBE(PopupSkillSetInfo, OnCloseClick)
DESCRIBE(PopupSkillSet, titleLb, ownLb, setDetailLb, firstHalf, secondHalf)
DESCRIBE(SkillSetButton, skillsetTxt, amountTxt, openObject, ShowPopup, ShowHelp)

namespace {

// Three owned items turn a set on. The button's open mark and the colour of its count both use
// this number, so they change together.
constexpr int kOwnedOfSetText = 10435, kItemsThatActivateASet = 3;

// Null when the table is not there or has no row for this skill, so callers must test the result.
// Rows are keyed by the skill's text, not its number.
const SkillSetRecord* RecordOfSet(DamageType skill) {
    const ConfigSkillSet* sets = ConfigManager::instance()->configSkillSet.Get();
    return sets ? sets->Get(engine::ToText(skill)) : nullptr;
}

int OwnedOfSet(const std::vector<SkillManager::SkillInfo>& items) {
    return static_cast<int>(std::ranges::count_if(items, &SkillManager::SkillInfo::hasOwned));
}

}  // namespace

void SkillSetItemUI::Show(const SkillManager::SkillInfo& item) {
    ownedObj->SetActive(item.hasOwned);
    checkObj->SetActive(item.hasOwned);
    itemNameLb->SetColour(item.hasOwned ? engine::Palette::Gold : engine::Colour::White());
    // The origin decides what skinId means: for gloves it is a row of the hand skin table,
    // otherwise a skin of the gun called itemName. Gloves without a row leave the name and picture
    // as they were.
    if (item.origin != SkillManager::SkillOrigin::Glove) {
        itemNameLb->SetTextId(GunSkinManager::GetNameID(item.itemName, item.skinId));
        itemImg->Load(
            GunSkinManager::GetSpriteName(DSystem::instance()->GetGunID(item.itemName), item.skinId));
    } else if (const HandSkinRecord* gloves =
                   ConfigManager::instance()->configHandSkin()->GetConfigById(item.skinId)) {
        itemNameLb->SetTextId(gloves->nameID);
        itemImg->Load(gloves->picName);
    }
}

void PopupSkillSetInfo::OnCloseClick() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

// Tests and prepares at once: the found set is stored for the popup even when it is Normal, which
// replaces the set stored before.
bool PopupSkillSet::CheckSkillSetFor(const std::string& gun, int skin) {
    return (*skillType = SkillManager::GetSkillSetOfGun(gun, skin)) != DamageType::Normal;
}

// Reads the parts in twos, a count and a text id. "2;8001;4;8002" gives "(2)" with text 8001, then
// "(4)" with text 8002 on the next line. An id that is not a number falls back to text 0.
std::string PopupSkillSet::DetailOf(std::string_view desc) {
    const auto parts = engine::Split(desc, ";");
    std::vector<std::string> lines;
    // An odd number of parts gives no lines at all; without that test parts[i + 1] would read past
    // the end for "2;8001;4".
    for (std::size_t i = 0; parts.size() % 2 == 0 && i < parts.size(); i += 2)
        lines.push_back(engine::Format("<b><color=#E9D869>({0}) </color></b>", parts[i]) +
                        DUtil::GetString(engine::ParseInt(parts[i + 1]).value_or(0)));
    return engine::Join(lines, "\n");
}

void PopupSkillSet::PreRender() {
    const auto items = SkillManager::GetItemInSkillSet(*skillType);
    // Rounds up, so the first list takes the odd item: 5 items split into 3 and 2, and none into 0
    // and 0.
    const std::size_t half = (items.size() + 1) / 2;
    const auto fill = [](SkillSetItemUI& cell, const SkillManager::SkillInfo& item) { cell.Show(item); };
    firstHalf.Show(std::span(items).first(half), fill);
    secondHalf.Show(std::span(items).subspan(half), fill);
    ownLb->SetTextId(kOwnedOfSetText, OwnedOfSet(items), items.size());
    const SkillSetRecord* set = RecordOfSet(*skillType);
    titleLb->SetText(set ? set->name : "");
    setDetailLb->SetText(set ? DetailOf(set->desc) : "");
}

void PopupSkillSet::Hide() {
    firstHalf.Clear();
    secondHalf.Clear();
    View::Hide();
}

// Normal is stored too. All buttons share this one value, so the popup shows the set of whichever
// was checked last.
void SkillSetButton::CheckSkill(DamageType skill) {
    PopupSkillSet::skillType = skill;
    skill != DamageType::Normal ? Show(skill) : Hide();
}

// Only the owned number is coloured. CountText(3, 5) gives "3/5" with a gold 3; with 2 owned the
// number is white.
std::string SkillSetButton::CountText(int owned, int all) {
    return engine::Format(
        "{0}/{1}",
        DUtil::GetColorText(std::to_string(owned), owned >= kItemsThatActivateASet ? "FBB42B" : "FFFFFF"),
        all);
}

// Leaves skillType alone; CheckSkill writes it before coming here.
void SkillSetButton::Show(DamageType skill) {
    const auto items = SkillManager::GetItemInSkillSet(skill);
    const SkillSetRecord* set = RecordOfSet(skill);
    Object().SetActive(true);
    openObject->SetActive(OwnedOfSet(items) >= kItemsThatActivateASet);
    skillsetTxt->SetText(set ? set->name : "");
    amountTxt->SetText(CountText(OwnedOfSet(items), static_cast<int>(items.size())));
}

void SkillSetButton::ShowPopup() {
    if (onClick) onClick();
}

}  // namespace Orvale
