#include "shop/remove_ads_banners.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/promotions/promotion_system.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(BannerRemoveAds, OnButtonRemoveAds)
DESCRIBE(BannerRemoveInterstitialAd, panel)

namespace {

constexpr int kPackForEver = 3, kOldPackForEver = 58;  // rows of the packs' table

// Without one of the two there is nothing to wait for.
bool HasReachedPacks() {
    const auto& packs = *ConfigManager::instance()->configPromotionPacks();
    const auto *pack = packs.GetConfigByID(kPackForEver), *older = packs.GetConfigByID(kOldPackForEver);
    return !pack || !older ||
           DSystem::instance()->userData->battleCompleted.Max() >=
               std::max(pack->missionUnlock, older->missionUnlock);
}

}  // namespace

bool BannerRemoveAds::IsWanted() {
    DSystem& game = *DSystem::instance();
    PromotionSystem& promotions = *PromotionSystem::instance();
    return !game.IsSubscriptionAdsOffer() && promotions.HasUnlockedRemoveAdsPack() &&
           !promotions.IsSubscriptionAdsForever() && HasReachedPacks();
}

void BannerRemoveAds::OnButtonRemoveAds() {
    if (IsForAnotherButton()) return;  // it comes in the place of the spin button
    DSystem::shopbank_ItemSKU() = PromotionSystem::CurrentForeverAdsSKU();
    ShopBankView::Open(ShopBankCategoryType::OFFER);
}

void BannerRemoveInterstitialAd::OnFrame() {
    const auto& ads = AdVideoManager::Instance();
    const bool isShown = ads && ads->interstitialAdController && ads->interstitialAdController->IsEnable();
    if (panel->IsActiveSelf() != isShown) panel->SetActive(isShown);
}

}  // namespace Orvale
