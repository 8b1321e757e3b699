/*
 * Lets the player look through the skins of guns and buy them for gold. BankSkinUICtrl fills a
 * strip with guns; a click on one goes through BankSkinItemCtrl back to ChangeGunSelect, which
 * fills the cards with the skins of that gun. A card asks its record for the status and shows a
 * price, a reason or a countdown, and passes through InitStatus again after a purchase or when the
 * countdown ends. Cards hold plain pointers to the records, which must therefore outlive them.
 */
#include "unused/shop/skin_bank.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "guns/gun_skin_manager.h"
#include "meta/guns/gun_deals.h"
#include "terms/country_use_languages.h"
#include "ui/d_message_box.h"
#include "ui/parts/countdown.h"
#include "unused/meta/guns/control_base_skin.h"

namespace Orvale {

using enum GunSkinSaleStatus;

DESCRIBE(BankSkinSellPackCtrl, pic, skinname, status, price, oldprice, saleoff_percent, pricegroup, saleoff,
         saleoff_banner, OnItemClick)
DESCRIBE(BankSkinItemCtrl, gunicon, select, saleoff, OnItemClick)
DESCRIBE(BankSkinUICtrl, guntemplate, gunskinselltemplate, listgun, OnLeftClick, OnRightClick)
DESCRIBE(BankSkinSellPack)
DESCRIBE(BankSkinItem, locked, lockedinfo)
DESCRIBE(BankSkinUI)

namespace {

constexpr int kPercentOffText = 5650, kHighestLevelInBank = 30;
constexpr auto kComingSoon = "Coming soon";
constexpr float kSecondsUntilRetry = 5;
constexpr float kStripStep = 150, kStripSeconds = 0.1f;

ConfigSkinForSale& SkinsOnSale() { return *ConfigManager::instance()->configSkinForSale(); }

std::string WhyNotSold(GunSkinSaleStatus status) {
    switch (status) {
        case Comingsoon: {
            const CountryUseLanguages language{DSystem::instance()->langUseByCountry()};
            // These two languages keep the text as written; the others get it in capitals.
            const bool asWritten =
                language == CountryUseLanguages::VN || language == CountryUseLanguages::TUR;
            return asWritten ? kComingSoon : engine::ToUpper(kComingSoon);
        }
        case InEvent:
            return "REWARD FROM EVENT";
        // This text and that of WaitingForAvailable soon give way, as InitStatus starts a
        // countdown on the same label.
        case NextEvent:
            return "Reward from event";
        case WaitingForAvailable:
            return "Available in ";
        case UserOwned:
            return "YOU OWNED";
        default:
            return {};
    }
}

std::string UntilNextEvent(std::int64_t ticks) { return "NEXT EVENT\n" + DUtil::TimeToStringFull(ticks); }
std::string UntilAvailable(std::int64_t ticks) { return "AVAILABLE IN \n" + DUtil::TimeToStringFull(ticks); }

}  // namespace

// ---- A skin

void BankSkinSellPackCtrl::Init(SkinForSaleRecord* record) {
    skin = record;
    pic->Load(GunSkinManager::LookName(skin->picName, skin->skinIndex));
    skinname->SetTextId(GunSkinManager::GetNameID(skin->picName, skin->skinIndex));
    InitStatus();
    InitEffect();
}

void BankSkinSellPackCtrl::InitEffect() {
    constexpr float kDelay = 0.1f, kSeconds = 0.2f;
    // Init can come again while an earlier effect still runs, and its tweens would work against
    // the values set here.
    engine::Tween::KillAllOf(Object());
    Object().SetLocalScale({});
    Object().SetLocalAngles({0, 0, -90});
    engine::Tween::Scale(Object(), engine::Vec3::One(), kSeconds).Delay(kDelay);
    engine::Tween::TurnAngles(Object(), {}, kSeconds).Delay(kDelay);
}

void BankSkinSellPackCtrl::OnFrame() {
    const bool hasFailed = skin && pic->errorObj->IsActiveSelf();
    // Time adds up only while the picture shows its error, and a frame without it starts again
    // from 0. Unscaled time lets the wait go on when the game's time is slowed or halted. After
    // five seconds the same picture is asked for again.
    timercheckdownload = hasFailed ? timercheckdownload + engine::Time::UnscaledDelta() : 0;
    if (timercheckdownload < kSecondsUntilRetry) return;
    timercheckdownload = 0;
    pic->Load(std::string(pic->SpriteName()));
}

void BankSkinSellPackCtrl::InitStatus() {
    const GunSkinSaleStatus now = skin->SellStatus();
    if (now == None || now == NA) return;
    // A countdown from an earlier status would go on writing over the new text.
    Countdown::On(*status).Stop();
    // The price and the status label take turns: one of them shows, never both.
    pricegroup->SetActive(now == Available);
    status->SetActive(now != Available);
    status->SetText(WhyNotSold(now));
    if (now == Available) ShowPrice();
    if (now == NextEvent || now == WaitingForAvailable) ShowCountdown();
}

void BankSkinSellPackCtrl::ShowPrice() {
    const bool isCheaper = skin->SaleOffPrice() < skin->price;
    price->SetText(skin->SaleOffPrice());
    oldprice->SetText(skin->price);
    oldprice->SetActive(isCheaper);
    saleoff->SetActive(isCheaper);
    // The banner also depends on a switch from the server, so a skin can be cheaper without one.
    saleoff_banner->SetActive(isCheaper && ServerConfigManager::instance()->IsEnablePopupRating);
    // With AutoSaleOff the percent is the server's rate; otherwise it is worked out from the two
    // prices.
    saleoff_percent->SetTextId(kPercentOffText, skin->AutoSaleOff
                                                    ? ServerConfigManager::instance()->SkinShopSaleOffRate
                                                    : PercentOff(skin->price, skin->SaleOffPrice()));
}

void BankSkinSellPackCtrl::ShowCountdown() {
    // The time left is asked of the record, not counted here. At the end InitStatus reads the
    // status anew, which may lead to a price or to another countdown. The wording is chosen once,
    // by the status at the start.
    Countdown::On(*status).Start({.left = [this] { return std::optional(skin->GetRemainTime()); },
                                  .form = skin->SellStatus() == NextEvent ? UntilNextEvent : UntilAvailable,
                                  .onEnd = [this] { InitStatus(); }});
}

void BankSkinSellPackCtrl::OnItemClick() {
    // A card that was never given a skin can still be clicked.
    if (!skin) return;
    const auto tell = [](const char* text) { DMessageBox::instance()->ShowNotice("Notice", text); };
    switch (skin->SellStatus()) {
        case Available:
            return ShowPopupBuySkin();
        case Comingsoon:
        case WaitingForAvailable:
            return tell(kComingSoon);
        case NextEvent:
            return tell("This skin will be available in next event");
        case UserOwned:
            return tell("You owned this skin");
        // A skin in a running event ends up here, so a click on it says nothing.
        default:
            return;
    }
}

// Without the gun, the gun comes first.
void BankSkinSellPackCtrl::ShowPopupBuySkin() {
    // The answer may come after the card is gone, so the callback holds a reference that it can
    // test instead of a bare this.
    const auto showAnew = [card = engine::Ref(this)] {
        if (card) card->InitStatus();
    };
    // The picName of a skin must name a gun in the item table, as the result is used at once.
    const ItemConfig& gun = *ConfigManager::instance()->configItem()->GetConfigByName(skin->picName);
    if (!DSystem::instance()->CheckHaveGun(gun.idItem))
        return ControlItemSkin::BuyGunToUnlockSkin(gun, showAnew);
    // The skin is captured by itself and not through the card, so the player gets the one he was
    // asked about even if the card shows another by then.
    DMessageBox::instance()->Ask("Notice", "Do you want to buy this skin?", [sale = skin, showAnew] {
        // When the purchase fails, the card stays as it is and no change is announced.
        if (!GunDeals::GetSkin(*sale, Price::Gold(sale->SaleOffPrice()), TradeFeature::BuySkinInShop, true))
            return;
        showAnew();
        DSystem::instance()->CallSkinSaleOffChange();
    });
}

// ---- The strip

void BankSkinItemCtrl::Init(const std::string& gun, BankSkinUICtrl& bank) {
    picname = gun;
    bankskinui = &bank;
    gunicon->Load(gun);
    // Comes after picname is set, as the sale mark is looked up by it.
    Refresh();
}

void BankSkinItemCtrl::Refresh() { saleoff->SetActive(SkinsOnSale().HasSaleOff(picname)); }

void BankSkinItemCtrl::OnItemClick() {
    if (bankskinui) bankskinui->ChangeGunSelect(picname);
}

void BankSkinUICtrl::Init() {
    // The strip is built once; later calls only renew the marks on it.
    if (guntemplate.Count() > 0) return Refresh();
    const auto guns = ConfigManager::instance()->configItem()->FindAll([](const ItemConfig& gun) {
        // Both limits belong to the range, so level 30 is in and 31 is out. A gun without skins
        // for sale would open an empty page.
        return gun.levelUnlock >= 1 && gun.levelUnlock <= kHighestLevelInBank &&
               !SkinsOnSale().GetRecordsByPicName(gun.picName).empty();
    });
    guntemplate.Show(
        guns, [this](BankSkinItemCtrl& item, const ItemConfig* gun) { item.Init(gun->picName, *this); });
    // Choosing the first gun fills the cards from the start.
    if (!guns.empty()) ChangeGunSelect(guns.front()->picName);
}

void BankSkinUICtrl::Refresh() {
    for (int i = 0; i < guntemplate.Count(); ++i) guntemplate[i].Refresh();
}

void BankSkinUICtrl::ChangeGunSelect(const std::string& gun) {
    // A click on the gun already chosen ends here, so its cards are not built again and do not
    // repeat their effect.
    if (std::exchange(curgunselect, gun) == gun) return;
    for (int i = 0; i < guntemplate.Count(); ++i) guntemplate[i].SetSeclect(guntemplate[i].picname == gun);
    auto skins = SkinsOnSale().GetRecordsByPicName(gun);
    // Only skins with status None are dropped; the others that cannot be bought stay and tell why.
    std::erase_if(skins, [](SkinForSaleRecord* skin) { return skin->SellStatus() == None; });
    gunskinselltemplate.Show(skins,
                             [](BankSkinSellPackCtrl& card, SkinForSaleRecord* skin) { card.Init(skin); });
}

void BankSkinUICtrl::Scroll(int step) {
    engine::Box& strip = listgun->Content();
    // A positive step moves the content to the left: from an offset of 0, step 1 leads to -150.
    strip.SlideTo(strip.Offset() - engine::Vec2{kStripStep * static_cast<float>(step), 0}, kStripSeconds);
}

// ---- The older one

void BankSkinItem::Refresh() {
    BankSkinItemCtrl::Refresh();
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(picname);
    locked->SetActive(!DSystem::instance()->IsGunUnlockV2(gun));
    lockedinfo->SetText("MISSION {0}", gun->unlockByMission);
}

void BankSkinUI::Refresh() {
    BankSkinUICtrl::Refresh();
    // Comes last, as it scrolls to the chosen gun in the strip.
    FocusCurGunSelect();
}

void BankSkinUI::FocusCurGunSelect() {
    // The place becomes a fraction of the strip: of four guns the first gives 0.25 and the last 1.
    // Without the casts the division would cut all but the last to 0. With an empty strip the loop
    // does not run, so nothing is divided by zero.
    for (int i = 0; i < guntemplate.Count(); ++i)
        if (guntemplate[i].picname == curgunselect)
            listgun->SetScroll({static_cast<float>(i + 1) / static_cast<float>(guntemplate.Count()), 1});
}

}  // namespace Orvale
