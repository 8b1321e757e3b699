/*
 * Fills item cells with text and pictures through SetItem. The normal cell takes the form of its
 * number from the virtual AmountText, so the percent and per-hour kinds change only that. Gun and
 * glove cells look up a name and a picture by id instead, and the buff cell keeps the amount as a
 * level from which its tooltip is worked out.
 */
#include "unused/meta/guns/item_normal_display.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "game/helpers/numbers.h"
#include "guns/gun_skin_manager.h"

namespace Orvale {

DESCRIBE(ItemNormalDisplay, _amount, _name, _tooltipId)
DESCRIBE(ItemNormalPercentDisplay)
DESCRIBE(ItemNormalPerHourDisplay)
DESCRIBE(ItemGunDisplay, _lbName, _gunImage)
DESCRIBE(ItemGloveDisplay)
DESCRIBE(ItemFirstLightBuffDisplay, _name)

namespace {
constexpr int kHighestBuffLevel = 4, kFirstBuffTooltip = 7;
}

void ItemNormalDisplay::SetItem(int itemid, int itemvalue, int amount, std::string_view name,
                                bool bgvisible) {
    ItemDisplayCtrl::SetItem(itemid, itemvalue, amount, name, bgvisible);
    _amount->SetText(AmountText(amount));
    // An empty name leaves the label as it was.
    if (!name.empty()) _name->SetText(name);
}

void ItemNormalDisplay::DisableItemInfo() {
    _amount->SetActive(false);
    _name->SetActive(false);
}

std::string ItemNormalDisplay::AmountText(int amount) const {
    // Only an amount above zero gets the plus here.
    return (amount > 0 ? "+" : "") + DUtil::FormatNumberWithComma(amount);
}
std::string ItemNormalPercentDisplay::AmountText(int amount) const {
    return "+" + DUtil::FormatNumberWithComma(amount) + "%";
}
std::string ItemNormalPerHourDisplay::AmountText(int amount) const {
    return "+" + DUtil::FormatNumberWithComma(amount) + "/h";
}

void ItemGunDisplay::SetItem(int itemid, int itemvalue, int, std::string_view, bool) {
    _lbName->SetTextId(GunSkinManager::GetNameID(itemid, itemvalue));
    _gunImage->Load(GunSkinManager::GetSpriteName(itemid, itemvalue));
}

void ItemGloveDisplay::SetItem(int itemid, int, int, std::string_view, bool) {
    const HandSkinRecord* gloves = ConfigManager::instance()->configHandSkin()->GetConfigById(itemid);
    // An unknown id keeps the cell's former name and picture.
    if (!gloves) return;
    _lbName->SetTextId(gloves->nameID);
    _gunImage->Load(gloves->picName);
}

void ItemFirstLightBuffDisplay::SetItem(int itemid, int itemvalue, int amount, std::string_view name,
                                        bool bgvisible) {
    ItemDisplayCtrl::SetItem(itemid, itemvalue, amount, name, bgvisible);
    // Stored before the label is set, since GetTooltipName reads it.
    level = amount;
    _name->SetText(GetTooltipName());
}

std::string ItemFirstLightBuffDisplay::GetTooltipName() const {
    // Level 3 ends in 3; from 4 on the text ends in MAX.
    return "FIRST LIGHT BUFF LEVEL " + (level >= kHighestBuffLevel ? "MAX" : std::to_string(level));
}

int ItemFirstLightBuffDisplay::GetTooltipId() const {
    // Level 2 gives 9; levels from 4 up share 11.
    return kFirstBuffTooltip + std::min(level, kHighestBuffLevel);
}

}  // namespace Orvale
