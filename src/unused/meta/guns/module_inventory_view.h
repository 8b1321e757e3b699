/*
 * Holds the cells, screens and popups through which gun pieces are bought, converted and
 * exchanged. Inventory and shop cells keep a pointer to the config record that Init hands them,
 * and their buttons read it. The popups know their gun by an item id, and the two that deal in a
 * chosen number build on AmountPopup.
 */
#pragma once

#include <map>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"
#include "ui/view.h"
#include "unused/meta/guns/amount_popup.h"

namespace Orvale {

// Modules are pieces of a gun. Nothing opens their screens, and nobody has any: a box takes gold and gives
// nothing.

struct ModuleBoxRecord;
struct ModuleConvertPriceRecord;

// Sent to the UI state as plain ints, so the order of the names matters: MODULE_SHOP is 0 and
// MODULE_BOX is 1.
enum class PromoteSystemShopEnum { MODULE_SHOP, MODULE_BOX, TECH_SHOP, TECH_BOX };

class ModuleBoxItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BuyOne() { Buy(1); }
    void Buy10() { Buy(10); }

    void Init(const ModuleBoxRecord&) {}
    void Refresh() {}
    void CheckShowHint() {}
    void InfoClick() {}
    void OpenBox(int /*count*/) {}
    void Free() {}

    // While this is null, both buy buttons do nothing.
    const ModuleBoxRecord* _record = nullptr;

private:
    void Buy(int count);
};

class ModuleBoxCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitBoxs() {}

    std::vector<engine::Ref<ModuleBoxItem>> boxs;
};

class ModuleInventoryItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ModuleConvertPriceRecord& record);
    void SetAmount(int amount);  // none hides it
    void Convert();

    engine::Ref<engine::Label> _lbAmount, _lbConvertToken;

private:
    engine::Ref<GearIcon> _picWeapon;
    // Set by Init and not owned. It must outlive the cell, since SetAmount and Convert read it
    // later.
    const ModuleConvertPriceRecord* _record = nullptr;
};

class ModuleInventoryView : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    void InitItems() { isInit = true; }
    void Refresh();

    // The key is the gun id for which Refresh asks the amount. Cells must be present and have had
    // their Init before then, as nothing tests for null.
    std::map<int, engine::Ref<ModuleInventoryItem>> items;  // by gun
    bool isInit = false;
};

class ModuleShopItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ModuleConvertPriceRecord& record);
    void Buy();

private:
    engine::Ref<GearIcon> _picWeapon;
    engine::Ref<engine::Label> _lbPrice;
    const ModuleConvertPriceRecord* _record = nullptr;
};

class ModuleShopCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitItems() { isInit = true; }

    bool isInit = false;
};

// ---- Popups

class PopupExchangeModule : public AmountPopup {
    DESCRIBED(AmountPopup)
public:
    void UpdateIcon();
    void Exchange() {}

    // Must be set before UpdateIcon, which looks the picture up by it.
    int itemId = 0;

private:
    engine::Ref<GearIcon> _picGun;
};

// Its most is what he owns. Tens go to an end, and nothing goes round.
class PopupConvertModule : public PopupExchangeModule {
    DESCRIBED(PopupExchangeModule)
public:
    void UpdateAmount() override;
    void Convert() {}

private:
    // With 5 chosen of 37, +10 gives 37, -10 gives 1 and +1 gives 6. Single steps are a plain sum,
    // with no limit applied here.
    int Stepped(int by) const override { return by >= 10 ? _max : by <= -10 ? 1 : _amount + by; }

    engine::Ref<engine::Label> _lbAmountConvert;
};

class PopupNotEnoughModule : public View {
    DESCRIBED(View)
public:
    void PreRender() override;
    void GoToMission();
    void GoToEndless();
    void GoToModuleBoxs();
    void GoToModuleShop();
    void OnCloseClick();

private:
    engine::Ref<engine::SceneObject> _btnEndless;
    engine::Ref<engine::Label> _lbMessage;
    // Copied from the UI state in PreRender, so the buttons use these and need not ask the state
    // again after closing.
    int itemId = 0, needMoreFragment = 0;
};

class PopupGachInfo : public View {
    DESCRIBED(View)
};
class GachaItemDisplay : public engine::Component {
    DESCRIBED(engine::Component)
};
class GachaDisplayItemModule : public GachaItemDisplay {
    DESCRIBED(GachaItemDisplay)
};
class GachaDisplayItemTech : public GachaItemDisplay {
    DESCRIBED(GachaItemDisplay)
};

// ---- Widgets

class ModuleItemDisplayNGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetItem(const std::string& picName, int amount);

private:
    engine::Ref<GearIcon> _iconGun;
    engine::Ref<engine::Label> _amount;
};

class ModuleItemDisplayUGUI : public ModuleItemDisplayNGUI {
    DESCRIBED(ModuleItemDisplayNGUI)
public:
    void ShowInfo() {}
};

// Turns by a step of its own in each frame.
class RandomRotation : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
    void OnFrame() override;

    // Drawn once in OnCreate; zero stands still.
    float step = 0;
};

class MatchParticleEmitterShapeToRectTransform : public engine::Component {
    DESCRIBED(engine::Component)
private:
    // Half the size is the reach from the middle to the edges: 200 by 100 gives 100 by 50. Done in
    // each late frame, so the particles follow a box that changes size.
    void OnLateFrame() override { p->SetAround(r->Size() / 2); }

    engine::Ref<engine::CanvasParticles> p;
    engine::Ref<engine::Box> r;
};

}  // namespace Orvale
