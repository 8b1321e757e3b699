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

// The ids of the packs that remove all ads for ever. Players who began with an old version get the second
// pack.
constexpr int kPackForEver = 3, kOldPackForEver = 58;

// Whether the player has won the missions that unlock these packs. If the table lacks one of the packs, there
// is no mission to wait for, and the answer is true.
bool HasReachedPacks() {
    const auto& packs = *ConfigManager::instance()->configPromotionPacks();
    const auto* pack = packs.GetConfigByID(kPackForEver);
    const auto* oldPack = packs.GetConfigByID(kOldPackForEver);
    if (!pack || !oldPack) return true;
    return DSystem::instance()->userData->battleCompleted.Max() >=
           std::max(pack->missionUnlock, oldPack->missionUnlock);
}

}  // namespace

bool BannerRemoveAds::IsWanted() {
    DSystem& game = *DSystem::instance();
    PromotionSystem& promotions = *PromotionSystem::instance();
    // A pack can remove the ads for some days (IsSubscriptionAdsOffer) or for ever.
    const bool hasAds = !game.IsSubscriptionAdsOffer() && !promotions.IsSubscriptionAdsForever();
    // HasUnlockedRemoveAdsPack also counts the packs that remove the ads only for some days. HasReachedPacks
    // makes sure that the player can buy a pack that removes them for ever.
    return hasAds && promotions.HasUnlockedRemoveAdsPack() && HasReachedPacks();
}

void BannerRemoveAds::OnButtonRemoveAds() {
    // This button can appear where the button of the lucky spinner has just been. A quick second tap there
    // was meant for the spinner.
    if (IsForAnotherButton()) return;
    // The shop scrolls to this pack when it opens.
    DSystem::shopbank_ItemSKU() = PromotionSystem::CurrentForeverAdsSKU();
    ShopBankView::Open(ShopBankCategoryType::OFFER);
}

void BannerRemoveInterstitialAd::OnFrame() {
    const auto& ads = AdVideoManager::Instance();
    const bool isShown = ads && ads->interstitialAdController && ads->interstitialAdController->IsEnable();
    if (panel->IsActiveSelf() != isShown) panel->SetActive(isShown);
}

}  // namespace Orvale
