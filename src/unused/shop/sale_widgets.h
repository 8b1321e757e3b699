#pragma once

#include <optional>

#include "config/tables/shop/config_weapon_sale_iap.h"
#include "engine/data/date_time.h"
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

// Sales of the older shops. Nothing starts one.
namespace Orvale {

// ---- In the shop of guns

// The ribbon of a gun on sale, with what is left of the time.
class ShopSaleCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowSale(const std::string& icon, float percent, int regularPrice, int end);  // seconds since 2011
    void HideSale();

private:
    void OnSaleOver();

    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::Label> _originPrice, _salePercent, _countdown;
    engine::Ref<engine::SceneObject> _ribbonHolder;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
};

// Buys a gun for real money, once it is unlocked.
class ShopIAPButtonCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int gun, bool isUnlocked);
    void OnClick();

    engine::Ref<engine::Label> _price, _saleOffPrice;

private:
    engine::Ref<engine::SceneObject> _saleHolder, _locked;
    engine::Ref<engine::Image> _btnBG;
    std::optional<WeaponSaleIAP> _weaponIAPSale;
    int _itemId = 0;
    bool _isunlocked = false;
};

// How many boxes of an event the player has.
class RedempBoxIconCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh();

    int boxId = 0;

private:
    engine::Ref<engine::Label> lbNomalBox;
    engine::Ref<engine::SceneObject> btnNormalBox, btnNormalBoxDisable;
};

// ---- Sales with a date, for some countries

struct CountrySale {
    engine::DateTime start, end;  // by the device's clock
    std::vector<std::string_view> countries;

    bool IsValidEventTime() const;
    bool IsValidCountries() const;
};

// The whole store is cheaper. Its label never shows.
struct StoreSaleoffController {
    static const CountrySale Sale;
    static bool IsValidCountries();  // developers are of every country
};

class EventPackObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(float delay);  // it turns upright as it grows
};

// A dialog with a package, which appears part by part.
class SaleoffEventController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const CountrySale Sale;
    void InitDataEvent();
    void Show();
    void Hide();

private:
    engine::Ref<engine::Label> eventTitle, eventDesc, eventEndDesc;
    engine::Ref<EventPackObject> packageInfo;
    engine::Ref<engine::SceneObject> btnBack;
};

// ---- The gun of the hour

class SaleUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowSale(int gun, bool mayTry);  // nothing happens for the gun that is on sale already
    void BtnCloseSlick();

    engine::Ref<engine::Label> titleLabel, remainTime, price, percent, priceOld;

private:
    void OnFrame() override;

    engine::Ref<engine::Image> iconGun;
    engine::Ref<engine::Label> namegun;
    engine::Ref<engine::SceneObject> goBanrollSale, DisBuyGO, iconGameMoneyOld, iconPayMoneyOld, btnTry,
        btnShop;
};

class SaleUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;  // the gun, and whether he may try it

private:
    engine::Ref<SaleUI> saleUI;
};

// What boosters cost while they are on sale, and their items. Its widgets show what the template holds.
class BoostSaleUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static int GetPriceSaleOffBoost(int boost);
    static int GetIdItemByBoostID(int boost);

private:
    engine::Ref<engine::Image> iconGun;
    engine::Ref<engine::Label> namegun, remainTime, price, percent, priceOld;
    engine::Ref<engine::Button> btnShop;
};

class BoostSaleUIController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void CorrectPosition();

private:
    engine::Ref<BoostSaleUI> boostSaleUI;
};

}  // namespace Orvale
