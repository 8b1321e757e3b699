#include "shop/bank/shop_bank_item_cash_gold.h"

#include "config/tables/shop/config_shop_bank_item.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/gold_exchange.h"
#include "shop/money_button.h"
#include "shop/promotions/basic_packs_first_purchase_manager.h"
#include "shop/promotions/basic_packs_promotion_system.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/parts/countdown.h"
#include "ui/reward_received_manager.h"
#include "ui/second_click.h"

namespace Orvale {

using FirstPurchase = BasicPacksFirstPurchaseManager;

DESCRIBE(ShopBankCashGoldPromotion, _txtTitle, _txtRemainingTime, _objClock)
DESCRIBE(ShopBankItemCashGold, txt_ItemValue, txt_Banner_Value, txt_SpecialDesc,
         _txtCashGoldPromotionAddtionalResource, _cashGoldPromotion)

namespace {

constexpr int kDoubledText = 102513, kOnFirstPurchaseText = 102514, kMoreTodayText = 102343,
              kEndsInText = 102344;
constexpr int kExchangeText = 28005;
constexpr int kSmallestPacks[] = {1, 7};  // the `purchaseId` of the smallest pack of gold and of cash

engine::PerRun<double> lastExchange;  // when the player last exchanged gold for cash, in real seconds

// The text "Only" and the time that is left.
std::string TimeOfBanner(std::int64_t ticks) {
    return engine::Format("{0} <color=Mint>{1}</color>", DUtil::GetString(kEndsInText),
                          DUtil::TimeToStringFull(ticks));
}

// Shows a text from the table. An empty text hides the label.
void ShowLine(const engine::Ref<engine::Label>& label, const std::string& text) {
    label->SetActive(!text.empty());
    label->SetText(DUtil::GetString(text, /*force=*/false));  // doesn't translate `text`
}

}  // namespace

// ---- The banner

void ShopBankCashGoldPromotion::Init(PriceType priceType, OfferType offerType) {
    const bool isForToday = offerType == OfferType::Promotion;
    Object().SetActive(true);
    _objClock->SetActive(isForToday);
    _txtTitle->SetTextId(isForToday ? kMoreTodayText : kDoubledText);
    Countdown& time = Countdown::On(*_txtRemainingTime);
    if (isForToday)
        return time.Start({.left =
                               [priceType] {
                                   return engine::TimeSpan(
                                       BasicPacksPromotionSystem::RemainingTime(priceType));
                               },
                           .form = TimeOfBanner,
                           .onEnd = [] { GameDirector::Events().HandleEvent(ShopBankActionUIEvent{}); }});
    time.Stop();
    _txtRemainingTime->SetTextId(kOnFirstPurchaseText);
}

// ---- The cell

void ShopBankItemCashGold::Init(const ShopBankItemData& data) {
    ShopBankItem::Init(data);
    TakeFormat();
    TakeBackground();
    if (const auto title = engine::ParseInt(Record().title)) txt_Title->SetTextId(*title);
    txt_ItemValue->SetText(DUtil::FormatNumberWithComma(Amount()));
    img_IconItem->SetPicture(GUIManager::instance()->GetSpriteRGBA(Record().itemImage));
    img_IconItem->Object().SetLocalScale(engine::Vec3::One() * Record().itemSizeScale);
    img_IconItem->Box().SetOffset({img_IconItem->Box().Offset().x, Record().itemImagePosY});
    ShowLine(txt_Banner_Value, Record().bannerDesc);
    ShowLine(txt_SpecialDesc, Record().specialDesc);
    ShowPrice();
    ShowBonus();
}

bool ShopBankItemCashGold::IsForGold() const { return Record().priceUnit == "GOLD"; }

// PriceTypeGame is cash, and PriceTypePay is gold. The exchange of gold for cash counts as gold here. That
// has no effect, because only packs for real money can have a bonus.
PriceType ShopBankItemCashGold::Currency() const {
    return itemData.categoryType == ShopBankCategoryType::CASH ? PriceType::PriceTypeGame
                                                               : PriceType::PriceTypePay;
}

// Packs of cash get larger with the missions that the player has won. Packs of gold always stay the same.
int ShopBankItemCashGold::Amount() const {
    return itemData.categoryType == ShopBankCategoryType::GOLD ? Record().itemValue
                                                               : GoldExchange::CashOf(Record());
}

void ShopBankItemCashGold::ShowPrice() {
    // For the exchange of gold, item_SKU is empty. The MoneyButton then does nothing.
    const auto moneyButton = btnBuy_Secondary->Get<MoneyButton>();
    moneyButton->Offer(item_SKU, Record().price, [place = engine::Ref(Object())] {
        MoneyButton::ShowGoodsFrom(place);
        ShopBankView::TrackSubAction("BUY");
    });
    // No table has a price in cash, so the icon of gold is always right.
    const bool isForGameMoney = IsForGold() || Record().priceUnit == "CASH";
    btnBuy_Secondary->SetIcon(isForGameMoney ? GUIManager::instance()->GetSpriteRGBA("Icon_Gold1") : nullptr);
    if (isForGameMoney) btnBuy_Secondary->SetText(DUtil::GetStringFormatNum(Record().price));
}

void ShopBankItemCashGold::ShowBonus() {
    using enum ShopBankCashGoldPromotion::OfferType;
    const PriceType currency = Currency();
    // In the Outbreak (an event) there are no bonuses on packs of cash.
    const bool mayHaveBonus =
        currency == PriceType::PriceTypePay || !EventShortTimeController::IsInSpecialSpace();
    const bool isFirstPurchase = mayHaveBonus && FirstPurchase::IsActive(currency);
    // The promotion for today begins only when the bonus on the first purchase is used up.
    const bool isForToday = mayHaveBonus && !isFirstPurchase && BasicPacksPromotionSystem::IsActive(currency);
    int bonus = 0;
    if (isFirstPurchase)
        bonus = FirstPurchase::BonusOn(currency, item_SKU, Amount());
    else if (isForToday)
        bonus = BasicPacksPromotionSystem::BonusOn(currency, item_SKU);
    _txtCashGoldPromotionAddtionalResource->SetActive(bonus > 0);
    _txtCashGoldPromotionAddtionalResource->SetText("+{0}", DUtil::FormatNumberWithComma(bonus));
    _cashGoldPromotion->Object().SetActive(false);
    if (bonus > 0 && IsOneOf(Record().purchaseId, kSmallestPacks))
        _cashGoldPromotion->Init(currency, isFirstPurchase ? FirtPurchase : Promotion);
}

void ShopBankItemCashGold::OnClickBuy() {
    if (!IsForGold()) return btnBuy_Secondary->Get<MoneyButton>()->BuyForMoney();
    // After an exchange, this cell can be where the "Yes" button of the question was. Further quick taps were
    // meant for that button.
    if (HasBeenClickingSince(*lastExchange)) return;
    const Price price = Price::Gold(engine::ToInt(Record().price));
    if (!price.CheckOrOpenBank()) return;
    const std::string question = DUtil::ParseString(
        kExchangeText, DUtil::FormatNumberWithComma(Record().price), DUtil::FormatNumberWithComma(Amount()));
    DMessageBox::instance()->Ask(DUtil::GetString(SharedText::kAreYouSure), question,
                                 [item = &Record(), cash = Amount(), place = engine::Ref(Object())] {
                                     if (!GoldExchange::Buy(*item)) return;
                                     lastExchange = engine::Time::ExactUnscaledNow();
                                     // In spite of its name, `pending` lets the cash fly as soon as possible.
                                     RewardReceivedManager::instance()->AddCash(
                                         cash, place ? place->Position() : engine::Vec3(), /*pending=*/true);
                                     ShopBankView::TrackSubAction("BUY");
                                 });
}

}  // namespace Orvale
