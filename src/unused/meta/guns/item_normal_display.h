/*
 * Offers item cells that answer the same SetItem call in different ways. Percent and per-hour
 * cells share the normal cell's SetItem and replace its amount text; the glove cell reuses the gun
 * cell's label and picture with another lookup. The buff cell keeps the amount as a level for its
 * tooltip.
 */
#pragma once

#include "meta/equipment/gear_info.h"
#include "unused/meta/equipment/item_display_ctrl.h"

namespace Orvale {

// Kinds of item cells that no screen places.

class ItemNormalDisplay : public ItemDisplayCtrl {
    DESCRIBED(ItemDisplayCtrl)
public:
    void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible) override;
    void DisableItemInfo() override;
    int GetTooltipId() const override { return _tooltipId; }

    engine::Ref<engine::Label> _amount, _name;

private:
    // SetItem calls this for the label, so a new number format needs only this override.
    virtual std::string AmountText(int amount) const;

    int _tooltipId = kNone;
};

class ItemNormalPercentDisplay : public ItemNormalDisplay {
    DESCRIBED(ItemNormalDisplay)
private:
    std::string AmountText(int amount) const override;
};

class ItemNormalPerHourDisplay : public ItemNormalDisplay {
    DESCRIBED(ItemNormalDisplay)
private:
    std::string AmountText(int amount) const override;
};

// The item is a gun, its value a skin.
class ItemGunDisplay : public ItemDisplayCtrl {
    DESCRIBED(ItemDisplayCtrl)
public:
    void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible) override;

protected:
    // Protected because the glove cell fills the same two widgets.
    engine::Ref<engine::Label> _lbName;
    engine::Ref<GearIcon> _gunImage;
};

class ItemGloveDisplay : public ItemGunDisplay {
    DESCRIBED(ItemGunDisplay)
public:
    void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible) override;
};

// The amount is the buff's level.
class ItemFirstLightBuffDisplay : public ItemDisplayCtrl {
    DESCRIBED(ItemDisplayCtrl)
public:
    void SetItem(int itemid, int itemvalue, int amount, std::string_view name, bool bgvisible) override;
    int GetLevel() const override { return level; }
    std::string GetTooltipName() const override;
    int GetTooltipId() const override;

private:
    engine::Ref<engine::Label> _name;
    // Zero until SetItem has run.
    int level = 0;
};

}  // namespace Orvale
