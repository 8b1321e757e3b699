// How a page is filled. What the player can do on it is in promotion_packs_content_format_purchase.cpp.
#include "shop/packs/promotion_packs_content_format.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "core/is_one_of.h"
#include "core/product_name.h"
#include "engine/core/log.h"
#include "engine/data/wall_clock.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "meta/boxes/screens/gacha_item_card_ui.h"
#include "meta/cards/card_system_controller.h"
#include "shop/iap_manager.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "shop/payment_controller.h"
#include "shop/promotions/promotion_system.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/countdown.h"
#include "ui/parts/item_reward.h"

namespace Orvale {

using enum ItemType;

DESCRIBE(PromotionPacksContentFormat, txt_Title, txt_Info, txt_TimeCountDown, txt_SaleOffPercent,
         txt_fakePrice, imgBG, go_GroupTimeCountDown, go_GroupSaleOff, go_GroupFakePrice, go_GroupBuy,
         go_GroupOwned, btn_Buy, btn_BuySecondary, btn_Video, lstItemRewardCurrency, slots, imgGun_Main,
         img_ProgressFill, img_BG_Name, txt_ProgressPercent, txt_PiggyDesc, txt_CardName, txt_CardAmount,
         txt_CardName_Rarity, txt_upperBoxCount, txt_premiumBoxCount, txt_ultraBoxCount, cardUI,
         go_NoServerTime, BuyButtonClick, VideoButtonClick)

namespace {

constexpr int kRestoredText = 102230;
constexpr std::string_view kForeverAfterSpell = PRODUCT("promo.adsfree.10lifetime");

// What "for ever without ads" would cost without the pack that he bought before.
constexpr std::pair<std::string_view, std::string_view> kForeverAfter[] = {
    {PRODUCT("promo.adsfree.7d"), PRODUCT("promo.adsfree.13lifetime")},
    {PRODUCT("promo.adsfree.30d"), PRODUCT("promo.adsfree.17lifetime")}};

struct CurrencyLook {
    ItemType item;
    RewardType reward;
    const char* picture;
};
constexpr CurrencyLook kCurrencies[] = {{GOLD, RewardType::Gold, "Icon_Gold0"},
                                        {CASH, RewardType::Cash, "Icon_Money0"},
                                        {WHEEL_TICKET, RewardType::Ticket, "wheel_ticket_02"},
                                        {EST_COIN, RewardType::Coin, "EST_Coin"}};

// The last one that he has reached counts.
struct PiggyState {
    int title, description;
};
PiggyState PiggyTexts(const DataNetworkTransfer::UserData& user, const ConfigPiggyBankRecord& level) {
    const auto& steps = level.ShowingSteps;
    const int step = user.piggyBank_CurStep;
    if (step < steps.at(steps.size() - 2)) return {102001, 102004};
    if (step < steps.back()) return {102002, 102008};
    return user.piggyBank_ExpirationTime > engine::WallClock::Now().Ticks() ? PiggyState{102003, 102011}
                                                                            : PiggyState{102010, 102009};
}

template <class Items>
Items Only(const Items& items, std::initializer_list<ItemType> types) {
    Items some;
    std::ranges::copy_if(items, std::back_inserter(some),
                         [&](const auto& item) { return IsOneOf(item.itemType, types); });
    return some;
}

const ConfigPiggyBankRecord& PiggyLevelNow() {
    return *ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(
        GameHub::instance()->userData->piggyBank_PigLevel);
}

// In dollars; 0 without one.
float OldPriceOf(const ConfigPromotionPacksRecord& pack) {
    if (pack.sku != kForeverAfterSpell) return pack.oldPrice;
    const std::vector<std::string>& owned = PromotionSystem::instance()->Lst_PromoSkuOwned();
    for (auto last = owned.rbegin(); last != owned.rend(); ++last)
        for (const auto& [spell, forever] : kForeverAfter)
            if (*last == spell)
                return ConfigManager::instance()
                    ->configPromotionPacks()
                    ->GetConfigBySku(forever)
                    ->priceDisplay;
    return pack.oldPrice;
}

}  // namespace

void PromotionPacksContentFormat::Init(const Pack& pack, TradeFeature location,
                                       PromotionPacksContentItem& page) {
    root = &page;
    curPackRecord = &pack;
    Location = location;
    OnPuchaseComplete = {};
    RenderDetail();
}

void PromotionPacksContentFormat::RenderDetail() {
    const Items items = PromotionSystem::instance()->GetListPackItems(*curPackRecord);
    if (!CheckValidFormat(items)) return root->Object().SetActive(false);
    if (curPackRecord->packType == PromotionPackType::EXCLUSIVE)
        PromotionSystem::ExclusiveSkin.Set(items.front().gunPic);  // it stays the one that he was shown
    skinIdToPreview.clear();
    Countdown::On(*txt_TimeCountDown).Stop();
    go_GroupTimeCountDown->SetActive(false);
    txt_Info->SetActive(false);
    txt_Title->SetActive(IsFramed());
    imgBG->SetActive(IsFramed());
    ShowFoot(curPackRecord->purchaseId == PaymentController::RESTORE_PURCHASE_ID ? Foot::Restore : Foot::Buy);
    SetPrice();
    SetupInfoWeaponSkinItems(items);
    SetupInfoPromoItems(items);
    SetupInfoPiggyBankItems(items);
    SetupInfoBoxCardItems(items);
    SetupInfoCurrencyItems(items);
    SetupSign(items);
    SetupMainInfo();
    const PromoPacksData* unlocked =
        PromotionSystem::instance()->Dic_PromoPacksUnlocked().Find(curPackRecord->sku);
    if (curPackRecord->limitedTime > 0 && unlocked && unlocked->date_EndPromo != engine::DateTime())
        ShowCountDown(unlocked->date_EndPromo);
    if (curPackRecord->packType == PromotionPackType::REMOVE_ADS) SetupRemoveAdsPackForOwnedState();
}

bool PromotionPacksContentFormat::CheckValidFormat(const Items& items) const {
    PromotionSystem& promotions = *PromotionSystem::instance();
    const std::string& sku = curPackRecord->sku;
    const bool isGunDeal = curPackRecord->packType == PromotionPackType::GUN_RECOMMENDATION;
    const char* reason = items.empty()                                  ? "null list item"
                         : !isGunDeal                                   ? nullptr
                         : promotions.OwnedThisPromo(sku)               ? "sku is owned"
                         : sku != promotions.GetCurrentGunRecPromoSku() ? "sku != CurrentGunRecPromoSku"
                                                                        : nullptr;
    if (reason) engine::log::Info(engine::Format("--> promotion: {0} hide because {1}", sku, reason));
    return !reason;
}

void PromotionPacksContentFormat::ShowFoot(Foot foot) {
    go_GroupBuy->SetActive(IsFramed() && foot == Foot::Buy);
    go_GroupOwned->SetActive(IsFramed() && foot == Foot::Owned);
    if (btn_BuySecondary) btn_BuySecondary->SetActive(foot == Foot::Restore);
}

void PromotionPacksContentFormat::SetupMainInfo() {
    const Pack& pack = *curPackRecord;
    go_GroupSaleOff->SetActive(!pack.saleOff.empty());
    txt_SaleOffPercent->SetText(pack.saleOff);
    if (pack.packType == PromotionPackType::PIGGYBANK) {
        const PiggyState texts = PiggyTexts(*GameHub::instance()->userData, PiggyLevelNow());
        txt_Title->SetTextId(texts.title);
        return txt_PiggyDesc->SetTextId(texts.description);
    }
    txt_Title->SetTextId(engine::ParseInt(pack.title).value_or(0));
    const auto inform = [this](const std::string& text) {
        txt_Info->SetActive(true);
        txt_Info->SetText(text);
    };
    if (pack.purchaseId == PaymentController::RESTORE_PURCHASE_ID) inform(DUtil::GetString(kRestoredText));
    if (pack.packFormat == PromotionPackFormat::FORMAT_13)
        inform(EventShortTimeEnergyController::instance()->GetBoostDesString());
    if (pack.packFormat == PromotionPackFormat::FORMAT_17)
        inform(EventShortTimeController::GetTokenBoosterDesString());
}

void PromotionPacksContentFormat::SetPrice() {
    const Pack& pack = *curPackRecord;
    btn_Buy->Offer(pack.IsForGold() ? "" : pack.sku, pack.priceDisplay);
    btn_Buy->Button().SetIcon(pack.IsForGold() ? GUIManager::instance()->GetSpriteRGBA("Icon_Gold1")
                                               : nullptr);
    if (pack.IsForGold()) btn_Buy->Button().SetText(DUtil::GetStringFormatNum(pack.priceDisplay));

    const float oldPrice = OldPriceOf(pack);
    go_GroupFakePrice->SetActive(oldPrice > 0);
    if (oldPrice <= 0) return;
    if (pack.IsForGold()) return txt_fakePrice->SetText("{0:N0}", oldPrice);
    const double price = IAPManager::GetLocalizedPricingDecimal(pack.purchaseId, pack.priceDisplay);
    txt_fakePrice->SetText(IAPManager::GetLocalizedPricingSymbolAfter(
        pack.sku, static_cast<float>(price) * oldPrice / pack.priceDisplay, false));
}

// ---- What is in it

void PromotionPacksContentFormat::SetupInfoWeaponSkinItems(const Items& items) {
    const Items guns = Only(items, {WEAPON, WEAPON_SKIN});
    if (guns.empty()) return;
    const bool isOnlySkins = Only(items, {WEAPON}).empty();
    for (int i = 0; i < std::ssize(slots); ++i)
        i < std::ssize(guns) ? slots[i]->ShowGun(guns[i], isOnlySkins) : slots[i]->Object().SetActive(false);
    for (const Item& gun : guns)
        if (gun.itemType == WEAPON_SKIN) skinIdToPreview = gun.gunPic;

    const bool isAboutGun = curPackRecord->packType == PromotionPackType::SKIN_COMBO;
    imgGun_Main->SetActive(isAboutGun);
    if (isAboutGun) GUIManager::instance()->LoadSpriteGunOrSkin(*imgGun_Main, curPackRecord->gunReccomend);

    const auto name = engine::Split(skinIdToPreview, "_");
    const auto* skin = name.size() < 2 ? nullptr
                                       : ConfigManager::instance()->configItemSkin()->GetSkinRecord(
                                             name[0], engine::ParseInt(name[1]).value());
    btn_Video->SetActive(skin && !skin->videoBundle.empty() && IsFramed());
}

void PromotionPacksContentFormat::SetupInfoPromoItems(const Items& items) {
    const auto text = engine::ParseInt(curPackRecord->des);
    const Items things = Only(items, {PROMO_ITEM, REMOVE_ADS});
    for (std::size_t i = 0; i < std::min(things.size(), slots.size()); ++i)
        slots[i]->ShowThing(GUIManager::instance()->GetSpriteRGBA(things[i].gunPic),
                            text ? DUtil::GetString(*text) : "");
}

void PromotionPacksContentFormat::SetupInfoPiggyBankItems(const Items& items) {
    const Items piggies = Only(items, {PIGGYBANK_ITEM});
    if (piggies.empty()) return;
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    const ConfigPiggyBankRecord& level = PiggyLevelNow();
    user.piggyBank_CurStep = std::max(user.piggyBank_CurStep, 1);
    const int gold = user.piggyBank_CurGoldAmount();
    const float filled = static_cast<float>(gold) / static_cast<float>(level.GoldMax);
    const bool isFull = gold >= level.GoldMax;
    slots.at(0)->ShowThing(GUIManager::instance()->GetSpriteBase(piggies.front().gunPic),
                           DUtil::FormatNumberWithComma(gold));
    img_ProgressFill->SetAmount(filled);
    txt_ProgressPercent->SetColour(isFull ? engine::Palette::Gold : engine::Palette::Text);
    txt_ProgressPercent->SetText(isFull ? DUtil::GetString(SharedText::kSafeIsFull)
                                        : engine::Format("{0:0}%", filled * 100));
    if (isFull) {
        if (user.piggyBank_ExpirationTime < 1) PromotionSystem::instance()->SetPiggyBankCountDown();
        ShowCountDown(engine::DateTime(user.piggyBank_ExpirationTime));
    }
    if (level.CanPurchasePiggyBank(user.piggyBank_CurStep)) return;
    btn_Buy->Offer("", 0);
    btn_Buy->Button().SetText("OK");
}

void PromotionPacksContentFormat::SetupInfoBoxCardItems(const Items& items) {
    using Cards = CardSystemController;
    for (const Item& box : Only(items, {GACHABOX}))
        if (const auto& count = box.gunPic == "2"   ? txt_upperBoxCount
                                : box.gunPic == "5" ? txt_premiumBoxCount
                                                    : txt_ultraBoxCount)
            count->SetText("x{0}", box.amount);

    const Items cards = Only(items, {CARD});
    const auto* card = cards.empty() ? nullptr
                                     : ConfigManager::instance()->ConfigCard()->GetConfigById(
                                           engine::ParseInt(cards.front().gunPic).value_or(-1));
    if (!card) return;
    cardUI->Init({.record = card});
    img_BG_Name->SetColour(Cards::ColourOf(card->CardRarity));
    txt_CardName->SetText(Cards::NameOf(*card));
    txt_CardName_Rarity->SetText(Cards::GetCardRarity_Localized(card->CardRarity));
    txt_CardName_Rarity->SetColour(Cards::ColourOf(card->CardRarity));
    txt_CardAmount->SetText("x {0}", cards.front().amount);
}

// With more kinds of money than places, none is shown.
void PromotionPacksContentFormat::SetupInfoCurrencyItems(const Items& items) {
    const Items money = Only(items, {GOLD, CASH, WHEEL_TICKET, EST_COIN});
    const std::size_t shown = money.size() <= lstItemRewardCurrency.size() ? money.size() : 0;
    for (std::size_t i = 0; i < lstItemRewardCurrency.size(); ++i) {
        lstItemRewardCurrency[i]->Object().SetActive(i < shown);
        if (i >= shown) continue;
        const CurrencyLook& look = *std::ranges::find(kCurrencies, money[i].itemType, &CurrencyLook::item);
        lstItemRewardCurrency[i]->Init(
            {.imageName = look.picture, .rewardAmount = money[i].amount, .rewardType = look.reward});
    }
}

// Tickets, coins and tokens are also the picture of a pack that has no other.
void PromotionPacksContentFormat::SetupSign(const Items& items) {
    const GUIManager& screens = *GUIManager::instance();
    engine::Ref<engine::Picture> sign;
    if (!Only(items, {WHEEL_TICKET}).empty()) sign = screens.GetSpriteRGBA("wheel_ticket_02");
    if (!Only(items, {EST_COIN}).empty()) sign = screens.GetSpriteRGBAForceSpecialSpace("EST_Coin");
    if (const auto& event = EventShortTimeController::Instance;
        event && curPackRecord->packFormat == PromotionPackFormat::FORMAT_17)
        sign = event->GetEventSpecialSprite(event->EST_TOKEN_SPRITE_NAME_THEME());
    const bool hasOther = !Only(items, {WEAPON, WEAPON_SKIN, REMOVE_ADS, PIGGYBANK_ITEM}).empty();
    if (sign && !hasOther && !slots.empty()) slots.front()->ShowThing(sign);
}

}  // namespace Orvale
