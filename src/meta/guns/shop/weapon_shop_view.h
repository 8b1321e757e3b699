#pragma once

#include <optional>

#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"
#include "ui/ui_state.h"
#include "ui/view.h"

namespace Orvale {

class NotificationDot;
class PowerIncreaseEffect;
class ShopButtonCtrl;
class TutorialHand;
class WeaponItemCtrl;
class WeaponSkinView;
class WeaponStatsCtrl;
class WeaponUpgradeEffect;
class WeaponViewBonusStats;
struct ConfigCardRecord;
struct Price;

// The two pages of the shop's panel for upgrades. WeaponShopView calls this enumeration `Page`.
DESCRIBED_ENUM(WeaponShopView_InfoShow, int, Level = 1, Rank = 2)

// The gun shop shows the list of guns, the bars of the selected gun, and the buttons that buy guns, gun
// levels and ranks. WeaponSkinView is the part of the same screen that shows the skins of the selected gun.
// GunDeals has the rules of buying. A "look" is a skin of a gun, or the gun without a skin.
class WeaponShopView : public View {
    DESCRIBED(View)
public:
    using Data = WeaponShopViewData;
    using Page = WeaponShopView_InfoShow;
    template <class T>
    using Ref = engine::Ref<T>;

    static inline Ref<WeaponShopView> Instance;

    // ---- The screen
    void PreRender() override;
    void Render(UIState* state) override;
    void Show() override;
    void Hide() override;
    void Refresh();       // draws everything that depends on the selected gun
    void OnLookChange();  // fits the bars and the buttons to the look that is selected now

    const ItemConfig& CurWeapon() const { return *_data.ItemConfigs.at(_selectedIndex); }
    bool IsCurrentWeaponEquipped() const;
    bool IsOwnedItem(int gun) const { return _data.Inventory.contains(gun); }
    bool IsOwnedCurItem() const;
    int GetItemIndex(int gun) const;  // the gun's row in the list; 0 for a gun that is not in it

    void SelectRow(int index);                          // selects the gun in this row of the open shop
    static void SelectGun(const std::string& picName);  // opens the shop and selects the gun, without a skin
    static engine::Routine<> DoSelectGun(std::string picName);  // does the same and waits for the animations

    // ---- Buying and equipping: weapon_shop_view_buying.cpp
    void OnClickBuyByCash();                // buys the gun at its first price, usually cash
    void UnlockClick();                     // buys the gun at its other price, usually gold
    void EquipWeapon();                     // the selected gun; the player may have to choose a slot
    void EquipItem(const ItemConfig& gun);  // chooses the slots itself; nothing calls this at present
    // The card that the player unlocks if he buys this gun, or null. Call it before he owns the gun.
    static const ConfigCardRecord* CheckUnlockCardMastery(int gun);
    // Shows the card when the notice for the new gun is over.
    static void ShowCardAfterNotice(const ConfigCardRecord* card);  // null for none
    // Shows the player his new gun, and then the card, if there is one.
    static void PresentGun(const ItemConfig& gun, const ConfigCardRecord* card);
    static void TrackSubAction(std::string_view subAction);  // for analytics

    // ---- Levels and ranks: weapon_shop_view_upgrades.cpp
    void UpgradeEquipment();        // the button that buys a gun level
    void OnClickUpgradeRank();      // the button that buys a rank
    void OnClickToggleLevelRank();  // turns to the other of the two pages
    static bool FirstShow_Rank();   // true until the ranks have been introduced to the player
    static void SetFirstShow_Rank(bool isFirst);

    // ---- The hand: if a player is too weak for a battle, it shows him in the shop what to press
    Orvale::TutorialHand& TutorialHand();
    void HandTargetUpgrade();  // points at the upgrade; if the goal is reached, calls HandTargetBack
    void HandTargetBack();     // points at the button that leaves the shop
    // Call this after opening the shop. The hand points at the upgrade until the player has this power or can
    // pay no further upgrade. Then it points at the button that leaves the shop.
    static void LeadToPower(double power);
    // Sets the power at which the hand points at the button that leaves the shop. Shows no hand.
    static void SetHandGoal(double power);
    static void StopLeading();  // the hand no longer appears when the shop is shown
    bool KeepHand = false;      // set by LeadToPower: the hand appears whenever the shop is shown
    bool doneUpgrade = true;    // false while the effect of an upgrade plays

    Ref<ShopButtonCtrl> _btnBuyPrimary;    // buys the gun, usually for cash
    Ref<ShopButtonCtrl> _btnBuySecondary;  // buys the gun, usually for gold
    Ref<ShopButtonCtrl> _btnUpgrade, _btnUpgradeRank;
    Ref<engine::Box> _powerPanel;
    engine::ListOf<WeaponItemCtrl> _weaponItems;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const WeaponShopUIActionEvent& event);  // does what other classes ask of the shop
    void ChooseLook();    // selects the skin that the gun wears, if another gun has been selected
    void RefreshCells();  // draws the list of guns again
    void ShowGunInfo(const ItemConfig& gun);
    void InitCurrentItemStats();                          // fills the bars
    void SetupBtnForNormalWeapon(const ItemConfig& gun);  // the buttons that buy the gun
    void AnimSwipeGunPic(int rows);  // `rows` is how far the new gun is from the old one in the list
    void PlayRipple();               // the animation when the shop opens
    void ScrollToSelection();
    void OnButtonShowGunPower();  // shows or hides the list of what the power consists of

    // With `isUnlock`, the player buys the gun at its second price: see UnlockClick.
    void AskToBuy(const Price& price, bool isUnlock);
    // Buys the gun after the player has agreed.
    void BuyThisItemOK(const ItemConfig& gun, const Price& price, bool isUnlock);

    void SetupUpgradeButtons(const ItemConfig& gun);
    void UpgradeThisItemOK();                     // buys a gun level
    void UpgradeRankOK();                         // buys a rank
    void PlayUpgrade(WeaponShopUIAction action);  // the effect, which also starts one of these purchases
    void ChooseInfoPage();         // keeps the page, unless ranks have just become possible or impossible
    void InitInfoShow(Page page);  // opens the page without an animation
    void OnChangeInfo();           // fits the texts and buttons to the page that is open
    void RunTutorial();            // starts RankLesson
    static engine::Routine<> RankLesson();  // the guide introduces the ranks

    Ref<WeaponSkinView> skinView;
    Ref<engine::ScrollView> _scrollRect;
    Ref<NotificationDot> redNotiScrollUp, redNotiScrollDown;
    Ref<engine::Box> _gunPicRect;
    Ref<engine::Image> _gunPic, _rectTrans_Btn_Toggle_Level;
    Ref<engine::Label> _description, _upgradeProgressTxt, _tipLbl, txtPower, txt_ToggleLevelRank,
        txt_LevelText;
    // `topLeftCorner` has the button that leaves the shop.
    // `_tipLbl` appears for a gun that the player lacks, and tells which gun level he could reach with it.
    // `_tip1` appears for a gun that he owns, and tells how many levels each gun allows.
    // `_allGunsLabel` says that an upgrade improves all guns.
    // `_gunPowerNoti` is the dot on the upgrade button while the player can pay for the next level.
    Ref<engine::SceneObject> gunInfoHolder, _buttonHolder, _tip1, _allGunsLabel, _gunPowerNoti,
        go_ToggleGroup, btn_ToggleRankLevel, topLeftCorner;
    Ref<WeaponStatsCtrl> _progressDmg, _progressClipSize, _progressRate, _progressReload;
    Ref<PowerIncreaseEffect> powerIncreaseEffect;
    Ref<WeaponUpgradeEffect> _upgradeEffect;
    Ref<WeaponViewBonusStats> weaponView_BonusStats;
    Ref<Orvale::TutorialHand> _tutorialHand;
    engine::Colour color_Toggle_Level, color_Toggle_Rank;
    // The guns without a bar for the clip. Gun 23 is BrokenThor, which gets hot instead of empty.
    std::vector<int> notShowClipSizeGuns{23};

    Data _data;
    int _selectedIndex = 0;  // in `_data.ItemConfigs`
    Page _currentInfo_Show = Page::Level;
    std::optional<bool> wasRankOpen;  // what CanUpgradeRank returned last; none for a new visit
    bool canSwitchInfo = true;        // false while the toggle moves
    engine::Tween swipe;              // moves the gun's picture
};

}  // namespace Orvale
