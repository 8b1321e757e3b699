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

// The half of the gun shop that shows the looks of the selected gun: its own at entry 0, then the skins that
// he owns, then the others. What is selected is UIState::WeaponSkinData, so a redraw keeps it.
class WeaponSkinView : public View {
    DESCRIBED(View)
public:
    template <class T>
    using Ref = engine::Ref<T>;

    static inline Ref<WeaponSkinView> Instance;

    static void InitListGunSkins(const std::string& picName, int skinID);  // opens the shop on this look
    void PreRender() override;
    void Show() override;
    void Hide() override;
    void SelectLookBefore();  // the one when it was hidden, unless another is asked for
    void SelectSkin(int index);
    const WeaponSkinRecord* SelectedSkin() const;  // none for the gun's own look
    void ShowButtons(bool shown, bool withEquip);
    void ShowPicture(bool shown);

    // ---- For tutorials
    Orvale::TutorialHand& TutorialHand();
    void HandTargetBuyGun();
    void HandTargetBuySkin();
    static int GetIndexCheapestSkin(const std::string& picName);  // to buy here; 0: he lacks none
    static const ItemConfig* GetCheapestGun();
    bool KeepHand = false;
    Ref<Orvale::QZ2TutorialNode> QZ2TutorialNode;  // on the way to the collections

    Ref<ShopButtonCtrl> _btnBuyPrimary, _btnEquipGun;
    Ref<engine::ScrollView> ScrollRectRef;
    engine::ListOf<GunSkinItemCtrl> _gunSkinItems;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const GunSkinsUIActionEvent& event);
    int SelectedSkinId() const;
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
    void BuySkin(const SkinForSaleRecord& sale);
    void AddSkin(const SkinForSaleRecord& sale, const Price& price);
    void BuyGunToUnlockSkin();
    void EquipSkin();

    Ref<engine::Label> _skinName, _skinProperties, _skinIndex, noEffect, noOwnedEffect;
    Ref<engine::Label> hint;  // what he lacks for a skin that is earned
    std::vector<Ref<engine::Label>> txtSkinBonusAtt, txtSkinBonusValue;
    engine::ListOf<WeaponSkinStat> ListWeaponSkinStat;
    Ref<SkinPicture> _skinPic;
    Ref<PowerIncreaseEffect> powerIncreaseEffect;
    Ref<engine::SceneObject> _buttonHolder, skill;
    Ref<NotificationDot> notiDot, redNotiScrollRight, redNotiScrollLeft;
    Ref<Orvale::TutorialHand> _tutorialHand;

    const ItemConfig* _gunConfigs = nullptr;
    std::vector<WeaponSkinRecord*> _skinConfigs;
    int _curIndex = 0;
    std::pair<std::string, int> lookBefore;
};

}  // namespace Orvale
