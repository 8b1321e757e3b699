/*
 * Fills the cards of purchasable packs from their table records, and counts down the cards whose
 * time is limited. InitInfo drives a whole card: it sets background and title, then price, texts,
 * items, marks and timer, and lastly lets CheckSaleOffNoReload overwrite some of them. The steps
 * share the card's labels, so their order matters. The countdown is a separate card that works
 * frame by frame; at zero it hides, clears the matching server flag and sends payment events,
 * which PaymentView answers by raising flags that this code reads back.
 */
#include "unused/shop/older_packs.h"

#include <cmath>

#include "config/tables/shop/config_recommend.h"
#include "core/is_one_of.h"
#include "core/util/markup.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "shop/iap_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "unused/shop/payment_view.h"

namespace Orvale {

using OfferType = RecommendPackMng::TYPE;

DESCRIBE(PromoPackCtrl)
DESCRIBE(PromoPackItemCtrl)
DESCRIBE(PromoPackObject, promoPackPrice, promoPackFakePrice, extraText1, extraText2, highlightText)
DESCRIBE(PromoPackObjectNewCtrl, promoPackTitle, middleText, lifeTimeText, bgBonusDes, bgSprite, bandRoll,
         btnBuy, promoPackPriceIcon, arrowFakePrice, bgBonus, highlightItem, highlightItem2, descText3,
         itemCell)
DESCRIBE(PromoPackObjectCtrl, lifeTimeText)

namespace {

constexpr int kMiddleText = 5734, kMiddlePlusText = 5735, kLeftToBuyText = 5165, kEachDayText = 5166,
              kDiscountText = 5650;
constexpr int kNoPrice = -100, kLimitedTimes = 3, kBoostPack = -11;
// These ids choose what ShowTexts writes: 35 and 36 count the purchases left, the weekly ones tell
// what seven days bring, and 88 what eight days bring.
constexpr int kLimitedPacks[] = {35, 36}, kWeeklyPacks[] = {37, 38, 360, 367}, kEightDaysPack = 88;

bool IsIn(std::span<const int> packs, int id) { return IsOneOf(id, packs); }

// An empty colour or a size of 0 leaves the label as it is, so a table row may omit either one.
void Colour(engine::Label& label, const std::string& colour, int size) {
    if (!colour.empty()) label.SetColour(DUtil::HexToColor(colour));
    if (size > 0) label.SetTextSize(static_cast<float>(size));
}

// Where a mark stands depends on how wide the pack's background is.
float PlaceOfMark(const std::string& background, float wide, float narrow, float other) {
    // The wide test comes first, so a name such as "bg1_size_cal" counts as wide although it also
    // starts with "bg1".
    if (background.starts_with("event_bg") || background.find("size_cal") != background.npos) return wide;
    return background.starts_with("bg1") ? narrow : other;
}

std::string EachDay(int amount, int days) {
    return DUtil::ParseString(kEachDayText, DUtil::GetStringFormatNum(amount), days);
}

}  // namespace

// ---- Ammunition without reloading

void PromoPackObject::CheckSaleOffNoReload(const RecommendPackRecord& pack) {
    // Without the sale nothing here is touched, and the card keeps what InitInfo gave it.
    if (!IsSaleOffNoreload(pack)) return;
    // The ordinary price moves to the fake price label and 1400 takes its place. 1400 and the 30%
    // below are literals that agree for a pack.price of 2000, so a change to one needs a look at
    // the others.
    promoPackPrice->SetText("1400");
    promoPackFakePrice->SetActive(true);
    promoPackFakePrice->SetText(pack.price);
    promoPackFakePrice->Object().SetLocalPosition({pack.fPosX, pack.fPosY, 0});
    Colour(*promoPackFakePrice, pack.fColor, pack.fSize);
    highlightText->SetActive(true);
    extraText1->Object().SetLocalPosition({0, -275, 0});
    extraText2->SetActive(true);
    extraText2->SetText("SALE 30% OFF");
    extraText2->Object().SetLocalPosition({0, -350, 0});
    Colour(*extraText2, "FFFFFF", 50);
}

// ---- A pack

std::string PromoPackObjectNewCtrl::ColoredTitle(const std::string& title) {
    // Looks for capitals only, which is why InitInfo passes the name through ToUpper first.
    return engine::Replace(title, "PLUS", "<color=#4F7EF6>PLUS</color>");
}

// Compares pack.price with the number in fakePrice once its "$" is removed. A price equal to the
// usual one or above it gives none, and that also keeps a usual price of 0 from dividing a price
// that isn't negative.
std::optional<int> PromoPackObjectNewCtrl::Discount(const RecommendPackRecord& pack) {
    const std::string text = engine::Replace(pack.fakePrice, "$", "");
    const auto usual = engine::ParseReal(text);
    // An empty fakePrice is a normal row without a discount; only text that isn't a number is
    // logged.
    if (!usual && !text.empty()) engine::log::Error("Error Data Config Pack");
    if (!usual || pack.price >= *usual) return std::nullopt;
    // With a price of 4.99 and "$9.99", 499 / 9.99 is about 49.95, and 100 less that rounds to 50.
    return static_cast<int>(std::nearbyint(100 - pack.price * 100 / *usual));
}

// ShowMarks must follow ShowTexts, because it reads whether extraText1 is active.
// CheckSaleOffNoReload must stay last, since it replaces prices, texts and the highlight set
// before it.
void PromoPackObjectNewCtrl::InitInfo(const RecommendPackRecord& pack, const Items& items, OfferType type,
                                      engine::TimeSpan lifeTime) {
    const bool isPlus = pack.bgExt.find("plus") != pack.bgExt.npos;
    descText3->SetActive(isPlus);
    middleText->SetTextId(isPlus ? kMiddlePlusText : kMiddleText);
    // The name's start picks the folder, and "_new" is added to the name: "event_bg2" is fetched
    // from "EventCDN" as "event_bg2_new".
    GUIManager::instance()->GetCDNImage(*bgSprite, pack.bgExt.starts_with("event_bg") ? "EventCDN" : "AllUI1",
                                        pack.bgExt + "_new", true);
    promoPackTitle->SetText(ColoredTitle(engine::ToUpper(pack.name)));
    Colour(*promoPackTitle, pack.nameColor, 0);
    ShowPrice(pack);
    ShowTexts(pack, items);
    // Hidden items are dropped from a copy, as ShowTexts works with the first item of the full
    // list, shown or not.
    Items shown = items;
    std::erase_if(shown, [](const auto* item) { return !item->isShow; });
    itemCell.Show(shown, [type](PromoPackItemCtrl& cell, const RecommendPackItemRecord* item) {
        // A piggy bank shows the gold the player has gathered in it, not the amount in the table.
        const int amount = type == OfferType::PIGGYBANK
                               ? GameHub::instance()->userData->piggyBank_CurGoldAmount()
                               : item->amount;
        cell.Object().SetLocalPosition({item->posX, item->posY, 0});
        cell.promoItemLablel1->SetText(DUtil::GetStringFormatNum(amount));
    });
    ShowMarks(pack);
    lifeTimeText->SetActive(lifeTime.ticks > 0);
    lifeTimeText->SetText(DUtil::TimeToString(lifeTime.ticks));
    lifeTimeText->Object().SetLocalPosition({pack.timerX, pack.timerY, 0});
    Colour(*lifeTimeText, pack.timerColor, pack.timerSize);
    CheckSaleOffNoReload(pack);
}

// The purchase id tells how the pack is paid for: 0 and above is real money with a localized
// price, -100 has no price, and any other negative id shows the plain amount beside an icon.
void PromoPackObjectNewCtrl::ShowPrice(const RecommendPackRecord& pack) {
    const bool isForMoney = pack.purchaseId >= 0, hasPrice = pack.purchaseId != kNoPrice;
    const std::string amount = engine::ToText(pack.price);
    btnBuy->SetLocalPosition({pack.priceX, pack.priceY, 0});
    promoPackPriceIcon->SetActive(!isForMoney && hasPrice);
    promoPackPrice->SetText(isForMoney ? IAPManager::GetLocalizedPrice(pack.purchaseId, amount)
                            : hasPrice ? amount
                                       : "");
    if (!isForMoney && hasPrice)
        promoPackPrice->Object().SetLocalPosition({0, promoPackPrice->Object().LocalPosition().y, 0});
    Colour(*promoPackPrice, pack.priceColor, pack.priceSize);
    Colour(*promoPackFakePrice, pack.fColor, pack.fSize);
    arrowFakePrice->SetActive(pack.hasArrow);
    arrowFakePrice->SetLocalPosition({pack.aPosX, pack.aPosY, 0});
    arrowFakePrice->SetLocalScale(engine::Vec3::One() * pack.aScale);
}

// label1 and label2 only switch their texts on or off; the words come from the game's own texts.
// Weekly packs and pack 88 need at least one item, since items.at(0) throws on an empty list.
void PromoPackObjectNewCtrl::ShowTexts(const RecommendPackRecord& pack, const Items& items) {
    const auto discount = Discount(pack);
    const std::string cheaper = discount ? DUtil::ParseString(kDiscountText, *discount) : "";
    const int* bought = GameHub::instance()->userData->boughtLimitedPacks.Find(pack.purchaseId);
    // A limited pack bought once shows 3 - 1 = 2 left, and one with no entry shows 3. A weekly
    // pack whose first item has 200 shows 200 * 7 = 1400 over 7 days.
    const std::string first = IsIn(kLimitedPacks, pack.purchaseId)
                                  ? DUtil::ParseString(kLeftToBuyText, kLimitedTimes - (bought ? *bought : 0))
                              : IsIn(kWeeklyPacks, pack.purchaseId) ? EachDay(items.at(0)->amount * 7, 7)
                                                                    : cheaper;
    // The eighth-day pack adds a fixed 1400 to its first item: 600 becomes 2000 over 8 days.
    const std::string second =
        pack.purchaseId == kEightDaysPack ? EachDay(items.at(0)->amount + 1400, 8) : cheaper;
    extraText1->SetActive(!pack.label1.empty() && !first.empty());
    extraText1->SetText(first);
    extraText1->Object().SetLocalPosition({pack.posX1, pack.posY1, 0});
    Colour(*extraText1, pack.color1, pack.size1);
    extraText2->SetActive(!pack.label2.empty() && !second.empty());
    extraText2->SetText(second);
    Colour(*extraText2, pack.color2, pack.size2);
    // The usual price is shown only beside a cheaper one, though the sale in CheckSaleOffNoReload
    // can turn it on again later.
    promoPackFakePrice->SetActive(discount.has_value());
    promoPackFakePrice->SetText(pack.fakePrice);
}

void PromoPackObjectNewCtrl::ShowMarks(const RecommendPackRecord& pack) {
    const auto place = [](engine::SceneObject& mark, float x) {
        mark.SetLocalPosition({x, mark.LocalPosition().y, mark.LocalPosition().z});
    };
    bgBonus->SetActive(pack.hasOffer && !pack.offerStr.empty());
    bgBonusDes->SetText(pack.offerStr);
    place(*bgBonus, PlaceOfMark(pack.bgExt, -162, -82, -228));
    bandRoll->SetActive(pack.hasBandroll && !pack.bandrollText.empty());
    bandRoll->SetPicture(GUIManager::instance()->GetSpriteRGBA(pack.bandrollText));
    place(bandRoll->Object(), PlaceOfMark(pack.bgExt, -202, -120, -270));
    // Uses the state that ShowTexts has just given extraText1, so that no highlight stands behind
    // a missing text.
    highlightText->SetActive(pack.highlightText && extraText1->Object().IsActiveSelf());
    highlightItem->SetActive(pack.highlightItem);
    highlightItem2->SetActive(pack.highlightItem2);
    highlightItem2->SetLocalPosition({pack.highlightItem2X, pack.highlightItem2Y, 0});
}

// ---- A pack whose time runs

void PromoPackObjectCtrl::OnFrame() {
    // The time stands still while the label isn't active, and OnTimeOut hides the label, so it
    // doesn't run again on the next frame.
    if (!lifeTimeText->Object().IsActive()) return;
    if (backupLifeTime <= 0) return OnTimeOut();
    // Unscaled time keeps the offer running at the same pace whatever the game's time scale is.
    backupLifeTime -= engine::Time::UnscaledDelta();
    // The cast drops the fraction before seconds become ticks, so 59.9 is shown as 59 seconds.
    lifeTimeText->SetText(
        DUtil::TimeToString(static_cast<std::int64_t>(backupLifeTime) * engine::TimeSpan::kSecond));
}

void PromoPackObjectCtrl::OnTimeOut() {
    lifeTimeText->SetActive(false);
    Object().SetActive(false);
    ServerConfigManager& server = *ServerConfigManager::instance();
    // Only these two types have a flag from the server to clear; the others just hide.
    if (crtType == OfferType::SPECIALOFFERSFORM2) server.hasSpecialOfferForm2FromServer = false;
    if (crtType == OfferType::SPECIALOFFERS) server.hasSpecialOfferFromServer = false;
    const auto ask = [](PaymentAction action) {
        GameDirector::Events().HandleEvent(PaymentViewActionEvent(action));
    };
    if (purchaseIdOfBtn == kBoostPack) ask(PaymentAction::InitBoostPack);
    // The boost request above goes out in any state, but the requests below only while the shop is
    // open.
    if (GameHub::instance()->subMapState() != SubMapState::MAP_STATE_BANK) return;
    const bool isOfCash = crtType == OfferType::SPEICAL_CASH;
    // A raised flag means a reload is already asked for, so several cards that end close together
    // don't each ask for one.
    if (isOfCash ? *PaymentView::reinitCashPack : *PaymentView::reinitRecommendPack) return;
    ask(isOfCash ? PaymentAction::StartInitCashPackWithDelay
                 : PaymentAction::StartInitRecommendPackWithDelay);
}

}  // namespace Orvale
