/*
 * Declares the two older payment screens, the events that drive them and the switch that steps
 * through kinds of packs. Other code sends a PaymentViewActionEvent; PaymentView receives it and
 * keeps what was asked for in two static flags, which the pack cards read before they ask again.
 * Tab numbers double as places in the lists of pages, so the enums and those lists must change
 * together.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "terms/price_type.h"
#include "ui/actions/action_event.h"
#include "ui/view.h"
#include "unused/shop/skin_bank.h"

// The older payment screens.
namespace Orvale {

// The numbers are places in the lists kept by tab, and Total is one past the last. BankShopTab
// uses the same numbers for the tabs it shares, so renumbering one means renumbering the other.
DESCRIBED_ENUM(TabIndex, int, Pack = 0, Gold = 1, Cash = 2, Item = 3, Extra = 4, Skin = 5, Diamond = 6,
               Drone = 7, Total = 8)
enum class BankShopTab { Pack = 0, PayMoney = 1, GameMoney = 2, Item = 3, Extra = 4, Diamond = 6 };

// Only BuyItemInGame reads the event's Data; the other actions need just their type.
DESCRIBED_ENUM(PaymentAction, int, InitBoostPack, StartInitCashPackWithDelay, StartInitRecommendPackWithDelay,
               BuyItemInGame)

struct PaymentViewActionEvent : ActionEvent<PaymentAction> {
    struct BuyItemData {
        int itemID = 0;
        std::string iconName;
        int amount = 0, price = 0;
        PriceType priceType = PriceType::Unknown;
        // Runs after the player agrees, and may be empty.
        std::function<void()> yesAction = {};
        std::string nameItem = {};
    };
    using ActionEvent::ActionEvent;

    BuyItemData Data = {};
};

// For developers: the kinds of packs, one after the other.
class PackTypeSwitch {
public:
    // count must be above 0, for the remainder in Step, and no larger than the list of names that
    // Name reads.
    explicit PackTypeSwitch(int count) : count(count) {}
    // Wraps at both ends. Adding count keeps the sum from going below 0 for a step of -1: with 15
    // kinds, 0 - 1 + 15 gives 14, and 14 + 1 + 15 gives 0.
    void Step(int by) { current = (current + by + count) % count; }
    const char* Name() const;
    // Kind 0 is "none", so the switch starts off and is off again after a full round.
    bool IsOn() const { return current > 0; }

private:
    int count, current = 0;
};

// A tab for each kind of goods.
class PaymentView : public View {
    DESCRIBED(View)
public:
    // Static, so that a pack card can check them without having the view at hand.
    static inline engine::PerRun<bool> reinitRecommendPack, reinitCashPack;  // asked for, and not yet done

    void ShowPayment(BankShopTab type = {}, const std::vector<engine::Value>& parameters = {});
    void ShowExtra(int item);  // points at it
    void SelectTab(TabIndex tab);
    TabIndex GetCurrentTabIndex() const { return curTagIndex; }
    void BuyItemInGame(const PaymentViewActionEvent::BuyItemData& item);

    engine::Ref<engine::Label> lbNewSkinShop, lbShowPacksCheat;
    engine::Ref<engine::SceneObject> goOverYellow;
    std::vector<engine::Ref<engine::SceneObject>> items;  // from number 10 on

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const PaymentViewActionEvent& event);
    void InitRecommendPack();
    engine::Routine<> InitRecommendPackSoon();
    void UpdateLabelSkinShopStatus();
    void CheatShowPacks(int by);

    void TagPackClick() { SelectTab(TabIndex::Pack); }
    void TagGoldClick() { SelectTab(TabIndex::Gold); }
    void TagCashClick() { SelectTab(TabIndex::Cash); }
    void TagItemClick() { SelectTab(TabIndex::Item); }
    void TagExtraClick() { SelectTab(TabIndex::Extra); }
    void TagDiamondClick() { SelectTab(TabIndex::Diamond); }
    void TagDroneClick() { SelectTab(TabIndex::Drone); }
    void TagSkinClick();
    void CheatShowPacksNext() { CheatShowPacks(1); }
    void CheatShowPacksPre() { CheatShowPacks(-1); }

    std::vector<engine::Ref<engine::SceneObject>> posShowItem, Tabs, goInven;  // by tab
    engine::Ref<engine::SceneObject> goCheatShowPacks;
    engine::Ref<engine::Box> scrollViewRT;
    engine::Ref<BankSkinUICtrl> bankskin;
    TabIndex curTagIndex = TabIndex::Pack;
    // idItemBuy keeps the last item pointed at, also when the tab changes; 0 is no item, as they
    // start at 10. counterOpenShop belongs to this view and starts again with a new one.
    int idItemBuy = 0, counterOpenShop = 0;
    PackTypeSwitch cheatshowpackstype{13};
};

// The one before it. Only its tabs for gold and cash can be chosen.
class GuiPayment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Set when the component is created, so it is empty until then, and a later one takes the
    // place of an earlier one.
    static inline engine::Ref<GuiPayment> Instance;

    void Init();
    TabIndex GetCurrentTabIndex() const { return _curTagIndex; }
    void SetCurTagIndex(TabIndex tab);
    void OnCloseClick();
    void CheatShowPacksNext() { CheatShowPacks(1); }
    void CheatShowPacksPre() { CheatShowPacks(-1); }

    engine::Ref<engine::Label> lbNewSkinShop, lbSaleOfBoost, lbShowPacksCheat;

private:
    void OnCreate() override { Instance = this; }
    void OnFrame() override;  // the prize wheels hide while it is open
    void CheatShowPacks(int by);
    // Tabs without a panel of their own here lead to gold.
    void TagPackClick() { TagGoldClick(); }
    void TagDiamondClick() { TagGoldClick(); }
    void TagItemClick() { TagGoldClick(); }
    void TagExtraClick() { TagGoldClick(); }
    void TagGoldClick() { SetCurTagIndex(TabIndex::Gold); }
    void TagGoldClick_PlaySound();
    void TagCashClick() { SetCurTagIndex(TabIndex::Cash); }
    void TagCashClick_PlaySound();
    void TagDroneClick();
    void TagSkinClick();

    std::vector<engine::Ref<engine::SceneObject>> dragPanels;  // by tab
    TabIndex _curTagIndex = TabIndex::Gold;
    PackTypeSwitch cheatshowpackstype{15};
};

}  // namespace Orvale
