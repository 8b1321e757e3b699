#pragma once

#include "engine/ui/widgets.h"
#include "shop/shop_button_ctrl.h"
#include "ui/actions/gear_actions.h"
#include "ui/view.h"

namespace Orvale {

class GunSkinItemCtrl;
class NotificationDot;
class PowerIncreaseEffect;
class SkinPicture;
class TutorialHand;
class WeaponSkinStat;
class QZ2TutorialNode;
struct ItemConfig;
struct SkinForSaleRecord;
struct WeaponSkinRecord;

// The half of the gun shop (WeaponShopView) that shows the looks of the selected gun. The list begins with
// the gun's own look at index 0. Then come the skins that the player owns, then the other skins. The selected
// look is also in UIState::WeaponSkinData, from which PreRender selects it again when the screen is drawn
// anew.
class WeaponSkinView : public View {
    DESCRIBED(View)
public:
    template <class T>
    using Ref = engine::Ref<T>;

    static inline Ref<WeaponSkinView> Instance;

    // Opens the shop with this look selected.
    static void InitListGunSkins(const std::string& picName, int skinID);
    void PreRender() override;
    void Show() override;
    void Hide() override;
    // Selects the look that was selected when the screen was hidden, unless the screen opens for another
    // look.
    void SelectLookBefore();
    void SelectSkin(int index);                    // an index in the list
    const WeaponSkinRecord* SelectedSkin() const;  // null for the gun's own look
    void ShowButtons(bool shown, bool withEquip);  // `withEquip`: also the button that equips the gun
    void ShowPicture(bool shown);

    // ---- For tutorials
    Orvale::TutorialHand& TutorialHand();
    // No tutorial uses the next four functions at present.
    // The hand points at the button that buys the gun, if the player can pay at least the cheapest gun.
    void HandTargetBuyGun();
    void HandTargetBuySkin();
    // Returns a skin id; 0 if the player has all skins that the shop sells for this gun.
    static int GetIndexCheapestSkin(const std::string& picName);
    static const ItemConfig* GetCheapestGun();  // the cheapest gun that the player lacks

    bool KeepHand = false;  // whether the hand stays when the screen opens again
    // With this node, the guide can point at the button that opens the skin collections.
    Ref<Orvale::QZ2TutorialNode> QZ2TutorialNode;

    Ref<ShopButtonCtrl> _btnBuyPrimary, _btnEquipGun;
    Ref<engine::ScrollView> ScrollRectRef;
    engine::ListOf<GunSkinItemCtrl> _gunSkinItems;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const GunSkinsUIActionEvent& event);
    int SelectedSkinId() const;  // 0 for the gun's own look
    void Refresh();
    void ShowBonusRows();
    void ShowPowerPreview();
    void ScrollToSelection();
    void OnBtnSkinCollectionClick();
    void OnBtnEquipEffectQuestionClick();
    void OnBtnOwnEffectQuestionClick();

    // ---- weapon_skin_view_buttons.cpp
    void SetupPrimaryButtonStatus();
    ShopButtonCtrl::Data ButtonForSale(SkinForSaleRecord& sale);
    void BuySkin(const SkinForSaleRecord& sale);  // asks first, unless the player has earned the skin
    void AddSkin(const SkinForSaleRecord& sale, const Price& price);  // takes the price, and gives the skin
    void BuyGunToUnlockSkin();
    void EquipSkin();

    // `noEffect` shows if the look has no effects while the gun wears it, and `noOwnedEffect` if it has none
    // for its owner.
    Ref<engine::Label> _skinName, _skinProperties, _skinIndex, noEffect, noOwnedEffect;
    Ref<engine::Label> hint;  // what the player still has to do for a skin that he can earn
    // The names and values of the effects of an owned look. There are three rows.
    std::vector<Ref<engine::Label>> txtSkinBonusAtt, txtSkinBonusValue;
    engine::ListOf<WeaponSkinStat> ListWeaponSkinStat;  // the effects while the gun wears the look
    Ref<SkinPicture> _skinPic;
    Ref<PowerIncreaseEffect> powerIncreaseEffect;
    Ref<engine::SceneObject> _buttonHolder, skill;  // `skill` contains the text `_skinProperties`
    Ref<NotificationDot> notiDot, redNotiScrollRight, redNotiScrollLeft;
    Ref<Orvale::TutorialHand> _tutorialHand;

    const ItemConfig* _gunConfigs = nullptr;      // the selected gun
    std::vector<WeaponSkinRecord*> _skinConfigs;  // the gun's skins; the first one is at index 1 of the list
    int _curIndex = 0;                            // the position of the selected look in the list
    std::pair<std::string, int> lookBefore;       // gun and skin, for SelectLookBefore
};

}  // namespace Orvale
