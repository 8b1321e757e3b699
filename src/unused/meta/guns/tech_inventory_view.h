#pragma once

#include <array>

#include "engine/ui/widgets.h"
#include "guns/techs/gun_techs.h"
#include "ui/actions/gear_actions.h"
#include "ui/view.h"
#include "unused/meta/equipment/item_display_ctrl.h"
#include "unused/meta/guns/amount_popup.h"

namespace Orvale {

// Techs are parts of five rarities for a gun's four slots. Nothing opens their screens, and nobody has any:
// a fusion takes gold and gives nothing.

struct TechEffectRecord;
struct TechShopRecord;

// ---- Widgets. A rarity is 1 to 5.

class TechItemDisplay : public ItemDisplayCtrl {
    DESCRIBED(ItemDisplayCtrl)
public:
    static constexpr std::array rareColors = kTechColours;
    static constexpr std::array rareColorsLight{"#BFBFBF", "#BFFFBF", "#BFDFFF", "#DFBFFF", "#FFF0C0"};
    static constexpr std::array rareColorsSaturated{"#808080", "#40FF40", "#40A0FF", "#A040FF", "#FFBF40"};

    using ItemDisplayCtrl::SetItem;
    void SetItem(std::string_view icon, int rare, int slot, int amount, int level);

private:
    engine::Ref<engine::Image> _bgSprite, _iconSprite;
    std::vector<engine::Ref<engine::SceneObject>> _slots, _stars;
    engine::Ref<engine::Label> _lbAmount;
};

class TechItemDisplayUGUI : public ItemDisplayCtrl {
    DESCRIBED(ItemDisplayCtrl)
public:
    using ItemDisplayCtrl::SetItem;
    void SetItem(std::string_view /*icon*/, int /*rare*/, int /*slot*/, int /*amount*/, int /*level*/) {}
    void OnItemClick() {}
};

class TechItemSimpleDisplayUGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetItem(std::string_view icon, int rare);

private:
    engine::Ref<engine::Image> _bg, _icon;
};

class TechPropertyCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetProperty(int /*tech*/, int /*rare*/, int /*level*/) {}
};

// All copies of one kind of tech.
class TechInventoryItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int TechId() const { return _techids.empty() ? -1 : _techids.front(); }
    int TechAmount() const { return static_cast<int>(_techids.size()); }
    bool ContainTechId(int tech) const;
    bool SameType(int code) const { return code == _techcode; }
    void SetSelect(bool selected) { _goSelect->SetActive(selected); }
    bool IsSelected() const { return _goSelect->IsActiveSelf(); }
    bool IsEquiped() const { return _goEquiped->IsActiveSelf(); }
    bool CanFuse() const { return _fuseIcon->IsActiveSelf(); }
    void SetTargetTechFuseId(int tech);
    int FuseTechId() const;  // -1 without a partner

    void SetItem(int /*tech*/, std::string_view /*icon*/, int /*rare*/, int /*slot*/, int /*level*/,
                 int /*code*/) {}
    void AddMoreTechSameType(int) {}
    void Refresh() {}
    void SetEquiped() {}

    engine::Ref<engine::SceneObject> _goSelect, _goEquiped, _fuseIcon;
    std::vector<int> _techids;
    int _slot = 0, _techcode = 0, _level = 0;

private:
    int _targetTechFuseId = -1;
};

class TechSlotDisplay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr std::array STARS_PROMOTE_HAVE_SLOT{1, 4, 7, 10};

    void Init(int slotId, int levelUnlock);
    int SlotId() const { return _slotId; }
    bool IsUnlock() const { return _gunlevel >= _levelUnlock; }
    void GoToInventory();
    void Refresh(int /*gun*/, int /*level*/) {}
    void CheckNoit() {}

private:
    engine::Ref<engine::Label> _lbSlotName;
    int _slotId = 0, _levelUnlock = 0, _techid = 0, _gunlevel = 0;
};

// Two techs close in and become one. It tells of each fusion once, whether it is skipped or not.
class TechFuseEffectCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowFuseEffect(int /*tech*/, int /*consumed*/) {}
    void PlayEffect();
    void SkipEffect();

private:
    void OnSceneStart() override;
    void TweenDone();
    void ShowResult(bool isFused);
    void TellOnce();

    engine::Ref<engine::SceneObject> _techItem1, _techItem2, _techItemFinal, _techProperty;
    engine::Ref<engine::Label> _lbTouch;
    bool fused = false;
};

// ---- Screens

class TechInventoryView : public View {
    DESCRIBED(View)
public:
    static constexpr std::array rareNames{10460, 10461, 10462, 10463, 10464};
    static std::string ConvertTechNameFull(const std::string& name, int rare);

    void Show() override;
    void Hide() override;
    std::string GetBackWarning() const override;
    void InitSlots();
    void SetSelectedTech(int techid, int lastfusetechcode);  // -1: none
    void RefreshSlotSelect(int slotid);
    void FuseBtnClick();

    void InitItems(int /*slot*/) {}
    void SortItems() {}
    void EquipBtnClick() {}
    void OnTabChange(int /*slot*/) {}
    void MoreTech() {}
    void ShowTechInfo() {}
    void UpdateTechInfo(int) {}

    engine::ListOf<TechInventoryItem> _items;
    std::vector<engine::Ref<engine::SceneObject>> _slotSelects;
    int techSelectedId = 0, fusionPrice = 0;

private:
    void OnCreate() override;
    TechInventoryItem* FindShown(const std::function<bool(const TechInventoryItem&)>& matches) const;

    engine::Ref<engine::Label> _lbTittle;
    std::vector<engine::Ref<TechSlotDisplay>> _slots;
    engine::Ref<engine::SceneObject> _goTechInfo;
    engine::Ref<TechFuseEffectCtrl> _fuseEffect;
    engine::Ref<TechInventoryItem> _lastItemSelect;
    bool _isInitSlot = false;
};

class PopupExchangeTech : public AmountPopup {
    DESCRIBED(AmountPopup)
public:
    void Exchange() {}
};

class PopupTechInfo : public View {
    DESCRIBED(View)
public:
    void Init() {}
    void Refresh() {}
};

class TechShopCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitItems() {}
};

class TechShopItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const TechShopRecord&) {}
};

class TechSystemHelpCtrl : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _lbText1, _lbText2;
};

}  // namespace Orvale
