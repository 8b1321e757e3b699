#pragma once

#include "meta/equipment/gear_info.h"
#include "unused/shop/sale_card.h"

// The skins on sale, in a tab of the older payment screen: a strip of guns, and a card for each skin of the
// chosen one.
namespace Orvale {

class BankSkinUICtrl;
struct SkinForSaleRecord;

// A skin: its price, or why it isn't for sale now.
class BankSkinSellPackCtrl : public SaleCard {
    DESCRIBED(SaleCard)
public:
    void Init(SkinForSaleRecord* record);
    void InitStatus();
    void InitEffect();  // it grows and turns in
    virtual void OnItemClick();

    engine::Ref<engine::Label> status;

private:
    void OnFrame() override;
    void ShowPrice();
    void ShowCountdown();
    void ShowPopupBuySkin();

    engine::Ref<GearIcon> pic;
    engine::Ref<engine::Label> skinname, price, oldprice, saleoff_percent;
    engine::Ref<engine::SceneObject> pricegroup, saleoff, saleoff_banner;
    SkinForSaleRecord* skin = nullptr;
    float timercheckdownload = 0;  // since its picture could not be loaded
};

class BankSkinItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& gun, BankSkinUICtrl& bank);
    void SetSeclect(bool isSelected) { select->SetActive(isSelected); }
    virtual void Refresh();
    void OnItemClick();

    std::string picname;

private:
    engine::Ref<GearIcon> gunicon;
    engine::Ref<engine::SceneObject> select, saleoff;
    engine::Ref<BankSkinUICtrl> bankskinui;
};

class BankSkinUICtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();  // once; later it refreshes
    virtual void Refresh();
    void ChangeGunSelect(const std::string& gun);
    void OnLeftClick() { Scroll(-1); }
    void OnRightClick() { Scroll(1); }

    engine::ListOf<BankSkinItemCtrl> guntemplate;
    engine::ListOf<BankSkinSellPackCtrl> gunskinselltemplate;

protected:
    virtual void Scroll(int step);

    engine::Ref<engine::ScrollView> listgun;
    std::string curgunselect;
};

// ---- The same, as it was before: guns can be locked, and its cards sell nothing

class BankSkinSellPack : public BankSkinSellPackCtrl {
    DESCRIBED(BankSkinSellPackCtrl)
public:
    void OnItemClick() override {}
};

class BankSkinItem : public BankSkinItemCtrl {
    DESCRIBED(BankSkinItemCtrl)
public:
    void Refresh() override;

private:
    engine::Ref<engine::SceneObject> locked;
    engine::Ref<engine::Label> lockedinfo;
};

class BankSkinUI : public BankSkinUICtrl {
    DESCRIBED(BankSkinUICtrl)
public:
    void Refresh() override;
    void FocusCurGunSelect();
};

}  // namespace Orvale
