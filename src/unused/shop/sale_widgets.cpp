/*
 * Fills the widgets of several sales: the ribbon and the real-money button in the shop of guns, a
 * dated event dialog, and the dialogs for a gun and a booster. Two clocks are in use: gun sales
 * count seconds from DUtil's milestone, while dated sales compare with the device's time. The
 * ribbon and the event dialog leave their time to a Countdown; SaleUI works its own out in each
 * frame. SaleUI keeps the gun and the end of its sale in the user's data, so ShowSale can tell a
 * running sale from a new one.
 */
#include "unused/shop/sale_widgets.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/is_one_of.h"
#include "core/util/dates.h"
#include "engine/data/wall_clock.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "shop/iap_manager.h"
#include "terms/price_type.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/host/older_dialogs.h"
#include "ui/parts/countdown.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/ui_state.h"
#include "unused/shop/sale_card.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

DESCRIBE(ShopSaleCtrl, _icon, _originPrice, _salePercent, _countdown, _ribbonHolder, _canvasGroup)
DESCRIBE(ShopIAPButtonCtrl, _price, _saleOffPrice, _saleHolder, _locked, _btnBG, OnClick)
DESCRIBE(RedempBoxIconCtrl, boxId, lbNomalBox, btnNormalBox, btnNormalBoxDisable)
DESCRIBE(EventPackObject)
DESCRIBE(SaleoffEventController, eventTitle, eventDesc, eventEndDesc, packageInfo, btnBack, Hide)
DESCRIBE(SaleUI, titleLabel, remainTime, price, percent, priceOld, iconGun, namegun, goBanrollSale, DisBuyGO,
         iconGameMoneyOld, iconPayMoneyOld, btnTry, btnShop, BtnCloseSlick)
DESCRIBE(SaleUIController)
DESCRIBE(BoostSaleUI, iconGun, namegun, remainTime, price, percent, priceOld, btnShop)
DESCRIBE(BoostSaleUIController)

namespace {

constexpr int kEventTitleText = 5250, kEventText = 5251, kEventTimeText = 5252;
constexpr int kGunSaleSeconds = 3600;
constexpr float kDialogSeconds = 0.3f;

TimeSpan UntilMilestone(std::int64_t second) {
    // Below zero once that second has passed, which SaleUI takes as the end of the sale.
    return TimeSpan((second - DUtil::GetNumberOfSecondsFromMilestone()) * TimeSpan::kSecond);
}

std::string RemainingTime(std::int64_t ticks) { return "Remaining Time " + DUtil::TimeToString(ticks); }
std::string RemainingTimeInGreen(std::int64_t ticks) {
    return "<color=#00FF00>" + RemainingTime(ticks) + "</color>";
}
std::string TimeOfPackage(std::int64_t ticks) {
    return DUtil::ParseString(kEventTimeText, DUtil::TimeToString(ticks));
}

void Grow(engine::SceneObject& object, float delay) {
    object.SetActive(true);
    // Starting from nothing keeps the object unseen during the delay, though it is active already.
    object.SetLocalScale({});
    engine::Tween::Scale(object, engine::Vec3::One(), kDialogSeconds).Delay(delay);
}

struct BoostOnSale {
    int price, item;
};
// By the number of the booster.
constexpr BoostOnSale kBoostsOnSale[] = {{400, 10}, {1400, 11}, {0, 12},   {0, 13}, {700, 14},
                                         {0, 0},    {0, 16},    {500, 17}, {0, 15}};
BoostOnSale OnSale(int boost) {
    // A number outside the table gives price 0 and item 0, as booster 5 does. Booster 7 gives 500
    // and item 17, and 9 is already past the end. A price of 0 alone does not mean an unknown
    // booster: number 2 costs 0 and has item 12.
    return boost >= 0 && boost < std::ssize(kBoostsOnSale) ? kBoostsOnSale[boost] : BoostOnSale{};
}

}  // namespace

// ---- In the shop of guns

void ShopSaleCtrl::ShowSale(const std::string& icon, float percent, int regularPrice, int end) {
    _ribbonHolder->SetActive(true);
    _canvasGroup->FadeTo(1, 0.25f).Delay(0.2f).Ease(engine::Ease::InSine);
    // Without a name the picture stays as it is.
    if (!icon.empty()) _icon->SetPicture(GUIManager::instance()->GetSpriteRGBA(icon));
    // The percent is cut to a whole number, so 33.9 reads 33.
    _salePercent->SetText("SALE <size=25><b>{0}%</b></size>", static_cast<int>(percent));
    _originPrice->SetText(DUtil::FormatNumberWithComma(regularPrice));
    // Once no gun is on sale the time left is zero, whatever the given end says, so the ribbon
    // does not outlast a sale that stops early.
    const auto left = [end] {
        return std::optional(DSystem::instance()->idGunSale() == 0 ? TimeSpan() : UntilMilestone(end));
    };
    Countdown::On(*_countdown).Start({.left = left, .form = RemainingTime, .onEnd = [this] {
                                          OnSaleOver();
                                      }});
}

void ShopSaleCtrl::OnSaleOver() {
    // The ribbon goes first; then the event lets the weapon shop read its information anew.
    HideSale();
    GameDirector::Events().HandleEvent(WeaponShopUIActionEvent(WeaponShopUIAction::RefreshWeaponInfo));
}

void ShopSaleCtrl::HideSale() {
    // Left running, the countdown of a hidden ribbon would still reach OnSaleOver and send its
    // event.
    Countdown::On(*_countdown).Stop();
    _canvasGroup->FadeTo(0, 0.15f).Ease(engine::Ease::InSine);
}

void ShopIAPButtonCtrl::Init(int gun, bool isUnlocked) {
    _itemId = gun;
    _isunlocked = isUnlocked;
    _locked->SetActive(!isUnlocked);
    _btnBG->SetColour(isUnlocked ? engine::Palette::Easy : engine::Palette::Common);
    _weaponIAPSale = ConfigManager::instance()->configWeaponSaleIAP()->GetWeaponIAPSale(gun);
    // The lock and the colour hold for any gun and are set by now; the prices below need a record.
    if (!_weaponIAPSale) return;
    // The price from the table, written with a dollar sign, goes along as a substitute for a
    // missing localized one.
    const auto price = [](int pack, float missing) {
        return IAPManager::GetLocalizedPrice(pack, engine::Format("$ {0}", missing));
    };
    _saleOffPrice->SetText(price(_weaponIAPSale->packid, _weaponIAPSale->price));
    _saleHolder->SetActive(_weaponIAPSale->isSaleOff);
    _price->SetText(price(_weaponIAPSale->orginalpackid, _weaponIAPSale->OrginalPrice));
}

void ShopIAPButtonCtrl::OnClick() {
    if (!_isunlocked) GUIManager::UIState()->UpdatePopupUnlockGunData("GUN LOCKED!", _itemId);
}

void RedempBoxIconCtrl::Refresh() {
    // The amount decides between the two buttons: from 1 on the normal one shows with its number,
    // at 0 the disabled one shows and the number is hidden. The two conditions exclude each other,
    // so exactly one button is active.
    const int amount = DSystem::instance()->GetRedempBoxAmount(boxId);
    lbNomalBox->SetText(amount);
    lbNomalBox->SetActive(amount > 0);
    btnNormalBox->SetActive(amount > 0);
    btnNormalBoxDisable->SetActive(amount < 1);
}

// ---- Sales with a date

const CountrySale StoreSaleoffController::Sale{DateTime(2016, 10, 14), DateTime(2016, 11, 3), {"IN"}};
const CountrySale SaleoffEventController::Sale{
    DateTime(2016, 8, 12), DateTime(2016, 8, 20), {"ID", "TH", "SG", "MY"}};

bool CountrySale::IsValidEventTime() const {
    const DateTime now = engine::WallClock::Now();
    // The start belongs to the sale and the end does not, so an end at midnight leaves the day
    // before as the last one.
    return now >= start && now < end;
}

bool CountrySale::IsValidCountries() const {
    // The detected country is compared with the entries as they are written, so new entries need
    // the same form of code.
    return IsOneOf(DSystem::instance()->countryAutoDetect, countries);
}

bool StoreSaleoffController::IsValidCountries() {
    return DSystem::instance()->isUseCheat || Sale.IsValidCountries();
}

void EventPackObject::Show(float delay) {
    Grow(Object(), delay);
    // It starts a quarter turn off. Turning and growing share one delay and one length, so it
    // stands upright just as it reaches full size.
    Object().SetLocalAngles({0, 0, -90});
    engine::Tween::TurnAngles(Object(), {}, kDialogSeconds).Delay(delay);
}

void SaleoffEventController::InitDataEvent() {
    // Hidden until Show, which makes it active again.
    Object().SetActive(false);
    eventTitle->SetText(engine::ToUpper(DUtil::GetString(kEventTitleText)));
    eventDesc->SetTextId(kEventText);
}

void SaleoffEventController::Show() {
    Grow(Object(), 0);
    // The package starts as the dialog reaches full size at 0.3 seconds. The time follows at 0.8
    // and the back button at 0.9, so all is in place after 1.2 seconds.
    packageInfo->Show(0.3f);
    Grow(eventEndDesc->Object(), 0.8f);
    Grow(*btnBack, 0.9f);
    Countdown::On(*eventEndDesc).Start({.left = Countdown::UntilDevice(Sale.end), .form = TimeOfPackage});
    // Hide turns the main menu on again, so each Show needs its Hide.
    ControlMapHelper::ToggleMainMenu(false);
}

void SaleoffEventController::Hide() {
    // Switched off only after the shrinking; done at once, nobody would see it shrink.
    engine::Tween::Scale(Object(), {}, 0.5f).OnEnd([this] { Object().SetActive(false); });
    ControlMapHelper::ToggleMainMenu(true);
}

// ---- The gun of the hour

void SaleUI::ShowSale(int gun, bool mayTry) {
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    // The exchange stores the new gun and gives back the old one. For the same gun the end stays
    // as it was; otherwise opening the dialog again would grant a fresh hour.
    if (std::exchange(user.idGunSale, gun) == gun) return;
    user.timeSaleEnd = DUtil::GetNumberOfSecondsFromMilestone() + kGunSaleSeconds;
    const ItemConfig* record = ConfigManager::instance()->configItem()->GetConfigByID(gun);
    if (!record) return;
    // A gun sold for dollars is offered as a trial: its prices, its percent and the shop button
    // are hidden, while mayTry alone decides about the try button.
    const bool isForMoney =
        ConfigManager::instance()->configWeaponSaleIAP()->IsGunSaleByDollars(record->picName);
    Object().SetActive(true);
    GUIManager::instance()->LoadSpriteGunOrSkin(*iconGun, record->picName);
    namegun->SetTextId(record->idName);
    titleLabel->SetText(isForMoney ? "GUN TRIAL" : "Sale");
    for (const auto& label : {price, priceOld, percent}) label->SetActive(!isForMoney);
    for (const auto& part : {goBanrollSale, btnShop}) part->SetActive(!isForMoney);
    const bool isForCash = record->priceTypeUnlock == engine::Index(PriceType::PriceTypeGame);
    // At most one of these icons shows: the first for a gun unlocked with game money, the second
    // for other kinds of price, and neither for a gun sold for dollars.
    iconGameMoneyOld->SetActive(!isForMoney && isForCash);
    iconPayMoneyOld->SetActive(!isForMoney && !isForCash);
    price->SetText(record->priceSale);
    priceOld->SetText(record->priceUnlock);
    // From 2000 to 1500 this reads 25%; a regular price of 0 reads 0%.
    percent->SetText("SALE {0}%", SaleCard::PercentOff(record->priceUnlock, record->priceSale));
    btnTry->SetActive(mayTry);
}

void SaleUI::OnFrame() {
    const TimeSpan left = UntilMilestone(DSystem::instance()->userData->timeSaleEnd);
    // A rest of exactly zero still counts as running. Below it DisBuyGO appears and the label
    // changes in the same frame.
    DisBuyGO->SetActive(left.ticks < 0);
    remainTime->SetText(left.ticks < 0 ? "Time Out." : RemainingTimeInGreen(left.ticks));
}

void SaleUI::BtnCloseSlick() {
    Object().SetActive(false);
    PopupController::Instance()->Pop(0.5f);
}

engine::Ref<engine::SceneObject> SaleUIController::Init() {
    saleUI = OlderDialogs::Make<SaleUI>(*this);
    return GuiController::Init();
}

void SaleUIController::Show(Params params) {
    // The parameters go by place, the gun first and then the permission to try, and both must be
    // there. The dialog is filled before the base class shows it.
    saleUI->ShowSale(static_cast<int>(params[0].AsInteger()), params[1].AsBool());
    GuiController::Show(params);
}

int BoostSaleUI::GetPriceSaleOffBoost(int boost) { return OnSale(boost).price; }
int BoostSaleUI::GetIdItemByBoostID(int boost) { return OnSale(boost).item; }

engine::Ref<engine::SceneObject> BoostSaleUIController::Init() {
    boostSaleUI = OlderDialogs::Make<BoostSaleUI>(*this);
    return GuiController::Init();
}

// Needs Init before it, which makes boostSaleUI.
void BoostSaleUIController::CorrectPosition() { boostSaleUI->Object().SetLocalPosition({}); }

}  // namespace Orvale
