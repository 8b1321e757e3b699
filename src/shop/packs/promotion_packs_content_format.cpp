// Fills the page of a promotion pack. The countdowns and the buttons of the page are in
// promotion_packs_content_format_purchase.cpp.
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

constexpr int kRestoredText = 102230;  // "Restores your permanent purchases."
constexpr int kNoCard = -1;            // an id that no card has

// The card boxes that a pack can contain, as in the column `gunPic`. Any other number is an ultra box.
constexpr std::string_view kUpperBox = "2", kPremiumBox = "5";

// A no-ads pack hides all ads, for some days or for ever. The pack "for ever" gets cheaper when the player
// buys the pack for 7 or for 30 days. Players who have bought both get this cheapest pack "for ever".
constexpr std::string_view kCheapestForever = PRODUCT("promo.adsfree.10lifetime");
// The page also shows an old price, which is struck out: the price before the player's last purchase. Each
// row contains the pack that he bought last, and the pack "for ever" that was on offer until then.
constexpr std::pair<std::string_view, std::string_view> kForeverBefore[] = {
    {PRODUCT("promo.adsfree.7d"), PRODUCT("promo.adsfree.13lifetime")},
    {PRODUCT("promo.adsfree.30d"), PRODUCT("promo.adsfree.17lifetime")}};

// How a page shows each currency and each kind of ticket. EST_COIN is the currency of the Outbreak, an event
// with a campaign of its own.
struct CurrencyLook {
    ItemType item;
    RewardType reward;
    const char* picture;
};
constexpr CurrencyLook kCurrencies[] = {{GOLD, RewardType::Gold, "Icon_Gold0"},
                                        {CASH, RewardType::Cash, "Icon_Money0"},
                                        {WHEEL_TICKET, RewardType::Ticket, "wheel_ticket_02"},
                                        {EST_COIN, RewardType::Coin, "EST_Coin"}};

// The ids of the texts that tell how full the piggy bank is.
struct PiggyState {
    int title, description;
};
constexpr PiggyState kHungry{102001, 102004}, kHalfFull{102002, 102008}, kFull{102003, 102011},
    kLastChance{102010, 102009};  // the piggy bank's time is over: the gold is lost when the popup closes

PiggyState PiggyTexts(const DataNetworkTransfer::UserData& user, const ConfigPiggyBankRecord& level) {
    const auto& steps = level.ShowingSteps;   // the last two are the half full and the full piggy bank
    const int step = user.piggyBank_CurStep;  // how far the piggy bank is filled
    if (step < steps.at(steps.size() - 2)) return kHungry;
    if (step < steps.back()) return kHalfFull;
    return user.piggyBank_ExpirationTime > engine::WallClock::Now().Ticks() ? kFull : kLastChance;
}

// The items that have one of these types.
template <class Items>
Items Only(const Items& items, std::initializer_list<ItemType> types) {
    Items chosen;
    std::ranges::copy_if(items, std::back_inserter(chosen),
                         [&](const auto& item) { return IsOneOf(item.itemType, types); });
    return chosen;
}

// The price that is struck out, in dollars or gold; 0 for a pack without one.
float OldPriceOf(const ConfigPromotionPacksRecord& pack) {
    if (pack.sku != kCheapestForever) return pack.oldPrice;
    const ConfigPromotionPacks& packs = *ConfigManager::instance()->configPromotionPacks();
    const std::vector<std::string>& owned = PromotionSystem::instance()->Lst_PromoSkuOwned();
    for (auto last = owned.rbegin(); last != owned.rend(); ++last)
        for (const auto& [boughtLast, foreverBefore] : kForeverBefore)
            if (*last == boughtLast) return packs.GetConfigBySku(foreverBefore)->priceDisplay;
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
        // The player gets the skin that he sees here, also if other skins join the deal before he buys it.
        PromotionSystem::ExclusiveSkin.Set(items.front().gunPic);
    skinIdToPreview.clear();
    Countdown::On(*txt_TimeCountDown).Stop();
    go_GroupTimeCountDown->SetActive(false);
    txt_Info->SetActive(false);
    txt_Title->SetActive(HasTitleAndPrice());
    imgBG->SetActive(HasTitleAndPrice());
    ShowFoot(curPackRecord->purchaseId == PaymentController::RESTORE_PURCHASE_ID ? Foot::Restore : Foot::Buy);
    SetPrice();
    SetupInfoWeaponSkinItems(items);
    SetupInfoPromoItems(items);
    SetupInfoPiggyBankItems(items);
    SetupInfoBoxCardItems(items);
    SetupInfoCurrencyItems(items);
    SetupMainPicture(items);
    SetupMainInfo();
    const PromoPacksData* unlocked =
        PromotionSystem::instance()->Dic_PromoPacksUnlocked().Find(curPackRecord->sku);
    // An end of DateTime() means that the offer never ends.
    if (curPackRecord->limitedTime > 0 && unlocked && unlocked->date_EndPromo != engine::DateTime())
        ShowCountDown(unlocked->date_EndPromo);
    if (curPackRecord->packType == PromotionPackType::REMOVE_ADS) SetupRemoveAdsPackForOwnedState();
}

bool PromotionPacksContentFormat::CheckValidFormat(const Items& items) const {
    PromotionSystem& promotions = *PromotionSystem::instance();
    const std::string& sku = curPackRecord->sku;
    const auto refuse = [&sku](const char* reason) {
        engine::log::Info(engine::Format("--> promotion: {0} hide because {1}", sku, reason));
        return false;
    };
    if (items.empty()) return refuse("null list item");
    // Several gun deals can be unlocked, but only one of them is on offer.
    if (curPackRecord->packType != PromotionPackType::GUN_RECOMMENDATION) return true;
    if (promotions.OwnedThisPromo(sku)) return refuse("sku is owned");
    if (sku != promotions.GetCurrentGunRecPromoSku()) return refuse("sku != CurrentGunRecPromoSku");
    return true;
}

void PromotionPacksContentFormat::ShowFoot(Foot foot) {
    go_GroupBuy->SetActive(HasTitleAndPrice() && foot == Foot::Buy);
    go_GroupOwned->SetActive(HasTitleAndPrice() && foot == Foot::Owned);
    if (btn_BuySecondary) btn_BuySecondary->SetActive(foot == Foot::Restore);
}

void PromotionPacksContentFormat::SetupMainInfo() {
    const Pack& pack = *curPackRecord;
    go_GroupSaleOff->SetActive(!pack.saleOff.empty());
    txt_SaleOffPercent->SetText(pack.saleOff);
    if (pack.packType == PromotionPackType::PIGGYBANK) {
        const PiggyState texts = PiggyTexts(*GameHub::instance()->userData,
                                            ConfigManager::instance()->configPiggyBankInfo()->OfPlayer());
        txt_Title->SetTextId(texts.title);
        return txt_PiggyDesc->SetTextId(texts.description);
    }
    txt_Title->SetTextId(engine::ParseInt(pack.title).value_or(0));
    const auto showInfo = [this](const std::string& text) {
        txt_Info->SetActive(true);
        txt_Info->SetText(text);
    };
    if (pack.purchaseId == PaymentController::RESTORE_PURCHASE_ID) showInfo(DUtil::GetString(kRestoredText));
    if (pack.packFormat == PromotionPackFormat::FORMAT_13)  // faster energy in the Outbreak
        showInfo(EventShortTimeEnergyController::instance()->GetBoostDesString());
    if (pack.packFormat == PromotionPackFormat::FORMAT_17)  // more tokens in the Outbreak
        showInfo(EventShortTimeController::GetTokenBoosterDesString());
}

void PromotionPacksContentFormat::SetPrice() {
    const Pack& pack = *curPackRecord;
    // The button shows a price by itself only if it gets a product. For gold, this function sets the text.
    btn_Buy->Offer(pack.IsForGold() ? "" : pack.sku, pack.priceDisplay);
    btn_Buy->Button().SetIcon(pack.IsForGold() ? GUIManager::instance()->GetSpriteRGBA("Icon_Gold1")
                                               : nullptr);
    if (pack.IsForGold()) btn_Buy->Button().SetText(DUtil::GetStringFormatNum(pack.priceDisplay));

    const float oldPrice = OldPriceOf(pack);
    go_GroupFakePrice->SetActive(oldPrice > 0);
    if (oldPrice <= 0) return;
    if (pack.IsForGold()) return txt_fakePrice->SetText("{0:N0}", oldPrice);
    // The store knows only the price to pay. Multiplying it by the ratio of the two dollar prices gives the
    // old price in the store's currency. `isRealPrice` = true would show the price to pay instead.
    const double price = IAPManager::GetLocalizedPricingDecimal(pack.purchaseId, pack.priceDisplay);
    const float localOldPrice = static_cast<float>(price) * oldPrice / pack.priceDisplay;
    txt_fakePrice->SetText(
        IAPManager::GetLocalizedPricingSymbolAfter(pack.sku, localOldPrice, /*isRealPrice=*/false));
}

// ---- The things in the pack. Each function shows one kind of things, and does nothing if there are none.

void PromotionPacksContentFormat::SetupInfoWeaponSkinItems(const Items& items) {
    const Items guns = Only(items, {WEAPON, WEAPON_SKIN});
    if (guns.empty()) return;
    const bool isOnlySkins = Only(items, {WEAPON}).empty();
    for (int i = 0; i < std::ssize(slots); ++i) {
        if (i < std::ssize(guns))
            slots[i]->ShowGun(guns[i], /*isWithoutGun=*/isOnlySkins);
        else
            slots[i]->Object().SetActive(false);
    }
    // If the pack has several skins, the video shows the last one.
    for (const Item& gun : guns)
        if (gun.itemType == WEAPON_SKIN) skinIdToPreview = gun.gunPic;

    // A SKIN_COMBO contains skins for a gun that the player owns. Its page also shows this gun.
    const bool showsOwnedGun = curPackRecord->packType == PromotionPackType::SKIN_COMBO;
    imgGun_Main->SetActive(showsOwnedGun);
    if (showsOwnedGun) GUIManager::instance()->LoadSpriteGunOrSkin(*imgGun_Main, curPackRecord->gunReccomend);

    // The button for the video. Not every skin has a video.
    const auto gunAndSkin = engine::Split(skinIdToPreview, "_");
    const auto* skin = gunAndSkin.size() < 2 ? nullptr
                                             : ConfigManager::instance()->configItemSkin()->GetSkinRecord(
                                                   gunAndSkin[0], engine::ParseInt(gunAndSkin[1]).value());
    btn_Video->SetActive(skin && !skin->videoBundle.empty() && HasTitleAndPrice());
}

void PromotionPacksContentFormat::SetupInfoPromoItems(const Items& items) {
    const auto nameText = engine::ParseInt(curPackRecord->des);  // all things in the pack share one name
    const Items things = Only(items, {PROMO_ITEM, REMOVE_ADS});
    for (std::size_t i = 0; i < std::min(things.size(), slots.size()); ++i)
        slots[i]->ShowThing(GUIManager::instance()->GetSpriteRGBA(things[i].gunPic),
                            nameText ? DUtil::GetString(*nameText) : "");
}

void PromotionPacksContentFormat::SetupInfoPiggyBankItems(const Items& items) {
    const Items piggies = Only(items, {PIGGYBANK_ITEM});
    if (piggies.empty()) return;
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    const ConfigPiggyBankRecord& level = ConfigManager::instance()->configPiggyBankInfo()->OfPlayer();
    // A new player has step 0, but the steps of the piggy bank begin at 1.
    user.piggyBank_CurStep = std::max(user.piggyBank_CurStep, 1);
    const int gold = user.piggyBank_CurGoldAmount();
    const float filled = static_cast<float>(gold) / static_cast<float>(level.GoldMax);  // 1 is full
    const bool isFull = gold >= level.GoldMax;
    slots.at(0)->ShowThing(GUIManager::instance()->GetSpriteBase(piggies.front().gunPic),
                           DUtil::FormatNumberWithComma(gold));
    img_ProgressFill->SetAmount(filled);
    txt_ProgressPercent->SetColour(isFull ? engine::Palette::Gold : engine::Palette::Text);
    txt_ProgressPercent->SetText(isFull ? DUtil::GetString(SharedText::kSafeIsFull)
                                        : engine::Format("{0:0}%", filled * 100));
    if (isFull) {
        // The time to buy the full piggy bank begins when the player first sees that it is full. Until then,
        // `piggyBank_ExpirationTime` is 0.
        if (user.piggyBank_ExpirationTime < 1) PromotionSystem::instance()->SetPiggyBankCountDown();
        ShowCountDown(engine::DateTime(user.piggyBank_ExpirationTime));
    }
    if (level.CanPurchasePiggyBank(user.piggyBank_CurStep)) return;
    // The piggy bank isn't full enough to be sold, so the button has no price. A tap on it shows a message
    // that says so (BuyButtonClick).
    btn_Buy->Offer(/*sku=*/"", /*price=*/0);
    btn_Buy->Button().SetText("OK");
}

void PromotionPacksContentFormat::SetupInfoBoxCardItems(const Items& items) {
    using Cards = CardSystemController;
    for (const Item& box : Only(items, {GACHABOX})) {
        const auto& count = box.gunPic == kUpperBox     ? txt_upperBoxCount
                            : box.gunPic == kPremiumBox ? txt_premiumBoxCount
                                                        : txt_ultraBoxCount;
        if (count) count->SetText("x{0}", box.amount);  // not every layout has all three labels
    }

    const Items cards = Only(items, {CARD});
    const auto* card = cards.empty() ? nullptr
                                     : ConfigManager::instance()->ConfigCard()->GetConfigById(
                                           engine::ParseInt(cards.front().gunPic).value_or(kNoCard));
    if (!card) return;
    cardUI->Init({.record = card});
    img_BG_Name->SetColour(Cards::ColourOf(card->CardRarity));
    txt_CardName->SetText(Cards::NameOf(*card));
    txt_CardName_Rarity->SetText(Cards::GetCardRarity_Localized(card->CardRarity));
    txt_CardName_Rarity->SetColour(Cards::ColourOf(card->CardRarity));
    txt_CardAmount->SetText("x {0}", cards.front().amount);
}

// At present, no pack has more currencies than the layout has places. The page would show none of them then.
void PromotionPacksContentFormat::SetupInfoCurrencyItems(const Items& items) {
    const Items money = Only(items, {GOLD, CASH, WHEEL_TICKET, EST_COIN});
    const std::size_t shownCount = money.size() <= lstItemRewardCurrency.size() ? money.size() : 0;
    for (std::size_t i = 0; i < lstItemRewardCurrency.size(); ++i) {
        lstItemRewardCurrency[i]->Object().SetActive(i < shownCount);
        if (i >= shownCount) continue;
        const CurrencyLook& look = *std::ranges::find(kCurrencies, money[i].itemType, &CurrencyLook::item);
        lstItemRewardCurrency[i]->Init(
            {.imageName = look.picture, .rewardAmount = money[i].amount, .rewardType = look.reward});
    }
}

// A pack with a gun, a skin, a no-ads pack or a piggy bank already has a large picture. Otherwise, a pack
// with tickets, coins or more tokens shows one of these in the first slot. For tokens, this replaces the
// picture from the table with the token of the present event.
void PromotionPacksContentFormat::SetupMainPicture(const Items& items) {
    const GUIManager& screens = *GUIManager::instance();
    engine::Ref<engine::Picture> picture;
    if (!Only(items, {WHEEL_TICKET}).empty()) picture = screens.GetSpriteRGBA("wheel_ticket_02");
    if (!Only(items, {EST_COIN}).empty())
        picture = screens.GetSpriteRGBAForceSpecialSpace("EST_Coin");  // the Outbreak's
    const auto& event = EventShortTimeController::Instance;
    if (event && curPackRecord->packFormat == PromotionPackFormat::FORMAT_17)  // more tokens
        picture = event->GetEventSpecialSprite(event->EST_TOKEN_SPRITE_NAME_THEME());
    const bool hasOtherPicture = !Only(items, {WEAPON, WEAPON_SKIN, REMOVE_ADS, PIGGYBANK_ITEM}).empty();
    if (picture && !hasOtherPicture && !slots.empty()) slots.front()->ShowThing(picture);
}

}  // namespace Orvale
