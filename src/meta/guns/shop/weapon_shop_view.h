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

DESCRIBED_ENUM(WeaponShopView_InfoShow, int, Level = 1, Rank = 2)

// The gun shop: the list of guns, their bars, and the buttons that buy guns, levels and ranks. The looks of
// the selected gun are WeaponSkinView's, which stands in the same template. What is paid and granted is in
// GunDeals. Each section below has a source file.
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
    void Refresh();
    void OnLookChange();  // the bars and the buttons follow the look that is selected

    const ItemConfig& CurWeapon() const { return *_data.ItemConfigs.at(_selectedIndex); }
    bool IsCurrentWeaponEquipped() const;
    bool IsOwnedItem(int gun) const { return _data.Inventory.contains(gun); }
    bool IsOwnedCurItem() const;
    int GetItemIndex(int gun) const;  // 0 for an unknown one

    void SelectRow(int index);
    static void SelectGun(const std::string& picName);          // opens the shop on its own look
    static engine::Routine<> DoSelectGun(std::string picName);  // and waits until it shows

    // ---- Buying and equipping: weapon_shop_view_buying.cpp
    void OnClickBuyByCash();
    void UnlockClick();
    void EquipWeapon();
    void EquipItem(const ItemConfig& gun);  // as the first gun, without asking
    // The card that this gun would unlock; ask before he owns it.
    static const ConfigCardRecord* CheckUnlockCardMastery(int gun);
    static void ShowCardAfterNotice(const ConfigCardRecord* card);
    static void PresentGun(const ItemConfig& gun, const ConfigCardRecord* card);
    static void TrackSubAction(std::string_view subAction);

    // ---- Levels and ranks: weapon_shop_view_upgrades.cpp
    void UpgradeEquipment();
    void OnClickUpgradeRank();
    void OnClickToggleLevelRank();
    static bool FirstShow_Rank();
    static void SetFirstShow_Rank(bool isFirst);

    // ---- The hand with which other screens lead to an upgrade
    Orvale::TutorialHand& TutorialHand();
    void HandTargetUpgrade();
    void HandTargetBack();
    // In the shop that has just been opened it stays on Upgrade until he has this power or is out of cash,
    // and then points back.
    static void LeadToPower(double power);
    static void SetHandGoal(double power);  // only when it points back
    static void StopLeading();
    bool KeepHand = false;
    bool doneUpgrade = true;  // false while the upgrade's effect plays

    Ref<ShopButtonCtrl> _btnBuyPrimary, _btnBuySecondary, _btnUpgrade, _btnUpgradeRank;
    Ref<engine::Box> _powerPanel;
    engine::ListOf<WeaponItemCtrl> _weaponItems;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const WeaponShopUIActionEvent& event);
    void ChooseLook();
    void RefreshCells();
    void ShowGunInfo(const ItemConfig& gun);
    void InitCurrentItemStats();
    void SetupBtnForNormalWeapon(const ItemConfig& gun);
    void AnimSwipeGunPic(int dir);
    void PlayRipple();
    void ScrollToSelection();
    void OnButtonShowGunPower();

    void AskToBuy(const Price& price, bool isUnlock);
    void BuyThisItemOK(const ItemConfig& gun, const Price& price, bool isUnlock);

    void SetupUpgradeButtons(const ItemConfig& gun);
    void UpgradeThisItemOK();
    void UpgradeRankOK();
    void PlayUpgrade(WeaponShopUIAction action);
    void ChooseInfoPage();
    void InitInfoShow(Page page);
    void OnChangeInfo();
    void RunTutorial();
    static engine::Routine<> RankLesson();

    Ref<WeaponSkinView> skinView;
    Ref<engine::ScrollView> _scrollRect;
    Ref<NotificationDot> redNotiScrollUp, redNotiScrollDown;
    Ref<engine::Box> _gunPicRect;
    Ref<engine::Image> _gunPic, _rectTrans_Btn_Toggle_Level;
    Ref<engine::Label> _description, _upgradeProgressTxt, _tipLbl, txtPower, txt_ToggleLevelRank,
        txt_LevelText;
    Ref<engine::SceneObject> gunInfoHolder, _buttonHolder, _tip1, _allGunsLabel, _gunPowerNoti,
        go_ToggleGroup, btn_ToggleRankLevel, topLeftCorner;
    Ref<WeaponStatsCtrl> _progressDmg, _progressClipSize, _progressRate, _progressReload;
    Ref<PowerIncreaseEffect> powerIncreaseEffect;
    Ref<WeaponUpgradeEffect> _upgradeEffect;
    Ref<WeaponViewBonusStats> weaponView_BonusStats;
    Ref<Orvale::TutorialHand> _tutorialHand;
    engine::Colour color_Toggle_Level, color_Toggle_Rank;
    std::vector<int> notShowClipSizeGuns{23};

    Data _data;
    int _selectedIndex = 0;
    Page _currentInfo_Show = Page::Level;
    std::optional<bool> wasRankOpen;  // when the page was chosen
    bool canSwitchInfo = true;
    engine::Tween swipe;
};

}  // namespace Orvale
