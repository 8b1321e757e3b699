// Packs without ads: for a time, or for ever. Which of them a player sees depends on the version that he
// began with.
#include <algorithm>

#include "config/config_manager.h"
#include "core/is_one_of.h"
#include "core/product_name.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

namespace {

constexpr std::string_view kThreeDaysOld = PRODUCT("promo.noads.3d"), kWeekOld = PRODUCT("promo.noads.7d"),
                           kWeek = PRODUCT("promo.adsfree.7d"), kMonth = PRODUCT("promo.adsfree.30d"),
                           kForeverOld = PRODUCT("noadsoffer5"),
                           kForever20 = PRODUCT("promo.adsfree.20lifetime"),
                           kForever17 = PRODUCT("promo.adsfree.17lifetime"),
                           kForever13 = PRODUCT("promo.adsfree.13lifetime"),
                           kForever10 = PRODUCT("promo.adsfree.10lifetime");
constexpr std::string_view kForASpell[] = {kThreeDaysOld, kWeekOld, kWeek, kMonth};
constexpr std::string_view kForever[] = {kForeverOld, kForever20, kForever17, kForever13, kForever10};
constexpr int kFirstVersionOfNewPacks = 64, kFirstVersionWithoutSpells = 65;
constexpr int kForeverInDays = 999'999;
constexpr StoredText kForeverOffer{{"current_forever_ads_sku", Space::Normal}};

int FirstVersion() { return DSystem::instance()->userData->newUserVersion; }

}  // namespace

bool PromotionSystem::IsOldAdsPacks(std::string_view sku) {
    return sku == kThreeDaysOld || sku == kWeekOld || sku == kForeverOld;
}
bool PromotionSystem::IsLimitTimeAdsSKU(std::string_view sku) { return IsOneOf(sku, kForASpell); }
bool PromotionSystem::IsForeverAdsSKU(std::string_view sku) { return IsOneOf(sku, kForever); }

std::string PromotionSystem::CurrentForeverAdsSKU() {
    if (FirstVersion() < kFirstVersionOfNewPacks) return std::string(kForeverOld);
    const std::string offered = kForeverOffer.Get();
    return offered.empty() ? std::string(kForever20) : offered;
}

void PromotionSystem::SetCurrentForeverAdsSKU(std::string_view sku) {
    kForeverOffer.Set(FirstVersion() < kFirstVersionOfNewPacks ? kForeverOld : sku);
}

bool PromotionSystem::IsSubscriptionAdsForever() {
    return std::ranges::any_of(kForever, [this](std::string_view sku) {
        return OwnedThisPromo(sku) || DSystem::instance()->UserBoughThisSKU(sku);
    });
}

bool PromotionSystem::showAdsPack(std::string_view sku) {
    if (FirstVersion() >= kFirstVersionWithoutSpells && IsLimitTimeAdsSKU(sku)) return false;
    if (FirstVersion() < kFirstVersionOfNewPacks || IsOldAdsPacks(sku))
        return FirstVersion() < kFirstVersionOfNewPacks && IsOldAdsPacks(sku);
    if (DSystem::instance()->userData->subscriptionAdsOfferEndTime >= 0) return true;
    return IsForeverAdsSKU(sku) ? sku == CurrentForeverAdsSKU() : !OwnedThisPromo(sku);
}

// Each pack for a time makes the one for ever cheaper.
void PromotionSystem::ChangeForeverAdsPackPrice(std::string_view sku) {
    if (FirstVersion() < kFirstVersionOfNewPacks) return;
    if (sku == kWeek) SetCurrentForeverAdsSKU(OwnedThisPromo(kMonth) ? kForever10 : kForever17);
    if (sku == kMonth) SetCurrentForeverAdsSKU(OwnedThisPromo(kWeek) ? kForever10 : kForever13);
}

bool PromotionSystem::HasUnlockedRemoveAdsPack() {
    return std::ranges::any_of(Dic_PromoPacksUnlocked(), [](const auto& pack) {
        return ConfigManager::instance()->configPromotionPacks()->GetRemoveAdsRecordBySku(pack.first);
    });
}

void PromotionSystem::KeepForeverWithoutAds() {
    if (!IsSubscriptionAdsForever()) return;
    current_ads_sku.Set(CurrentForeverAdsSKU());
    if (DSystem::instance()->userData->subscriptionAdsOfferEndTime < 0)
        DSystem::instance()->SubscriptionAdsOffer_Register(kForeverInDays);
}

void PromotionSystem::ClearAllRemoveAdsPurchase() {
    DSystem& game = *DSystem::instance();
    const auto isForAds = [](const std::string& sku) {
        return IsLimitTimeAdsSKU(sku) || IsForeverAdsSKU(sku);
    };
    std::erase_if(Lst_PromoSkuOwned(), isForAds);
    auto history = game.GetPrevPurchasedArr();
    std::erase_if(history, isForAds);
    game.prevPurchased.clear();
    for (const std::string& sku : history) game.prevPurchased += sku + ";";
    game.userData->subscriptionAdsOfferEndTime = -1;
    SetCurrentForeverAdsSKU(kForever20);
}

}  // namespace Orvale
