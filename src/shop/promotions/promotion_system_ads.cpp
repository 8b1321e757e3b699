// No-ads packs: with them, the player sees no ads for some days or for ever. The game version that a player
// started first decides which packs he can buy:
//
// - before version 64: the three old packs
// - version 64: the packs for 7 and for 30 days, and one "for ever" that gets cheaper with each of these
// - later: only the pack "for ever"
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
constexpr std::string_view kForATime[] = {kThreeDaysOld, kWeekOld, kWeek, kMonth};
constexpr std::string_view kForever[] = {kForeverOld, kForever20, kForever17, kForever13, kForever10};
// "Timed" packs are those for some days.
constexpr int kFirstVersionOfNewPacks = 64, kFirstVersionWithoutTimed = 65;
constexpr int kForeverInDays = 999'999;  // SubscriptionAdsOffer_Register takes so many days as "for ever"
// The pack "for ever" that is on offer. Empty until the player has bought a pack for some days.
constexpr StoredText kForeverOffer{{"current_forever_ads_sku", Space::Normal}};

// The game version that the player started first.
int FirstVersion() { return DSystem::instance()->userData->newUserVersion; }

}  // namespace

bool PromotionSystem::IsOldAdsPacks(std::string_view sku) {
    return sku == kThreeDaysOld || sku == kWeekOld || sku == kForeverOld;
}
bool PromotionSystem::IsLimitTimeAdsSKU(std::string_view sku) { return IsOneOf(sku, kForATime); }
bool PromotionSystem::IsForeverAdsSKU(std::string_view sku) { return IsOneOf(sku, kForever); }

std::string PromotionSystem::CurrentForeverAdsSKU() {
    if (FirstVersion() < kFirstVersionOfNewPacks) return std::string(kForeverOld);
    const std::string offered = kForeverOffer.Get();
    return offered.empty() ? std::string(kForever20) : offered;
}

void PromotionSystem::SetCurrentForeverAdsSKU(std::string_view sku) {
    kForeverOffer.Set(FirstVersion() < kFirstVersionOfNewPacks ? kForeverOld : sku);
}

// In the Outbreak, OwnedThisPromo doesn't know the packs of the normal game. UserBoughThisSKU looks in the
// list of all products that the player has ever bought.
bool PromotionSystem::IsSubscriptionAdsForever() {
    return std::ranges::any_of(kForever, [this](std::string_view sku) {
        return OwnedThisPromo(sku) || DSystem::instance()->UserBoughThisSKU(sku);
    });
}

bool PromotionSystem::showAdsPack(std::string_view sku) {
    if (FirstVersion() >= kFirstVersionWithoutTimed && IsLimitTimeAdsSKU(sku)) return false;
    const bool isOldPlayer = FirstVersion() < kFirstVersionOfNewPacks;
    // Old players can buy only the old packs, and all others only the new ones.
    if (isOldPlayer != IsOldAdsPacks(sku)) return false;
    if (isOldPlayer) return true;
    // While the player sees no ads, all packs are listed. Their pages then hide themselves, except for the
    // pack that he has bought.
    if (DSystem::instance()->userData->subscriptionAdsOfferEndTime >= 0) return true;
    // The player can buy each pack for some days only once.
    return IsForeverAdsSKU(sku) ? sku == CurrentForeverAdsSKU() : !OwnedThisPromo(sku);
}

// Each pack for some days makes the pack "for ever" cheaper. The number in a name such as kForever17 is the
// price in dollars.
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
    auto history = game.GetPrevPurchasedArr();  // all products that the player has ever bought
    std::erase_if(history, isForAds);
    game.prevPurchased.clear();
    for (const std::string& sku : history) game.prevPurchased += sku + ";";
    game.userData->subscriptionAdsOfferEndTime = -1;  // the player sees ads again
    SetCurrentForeverAdsSKU(kForever20);
}

}  // namespace Orvale
