/*
 * Picks a loading tip each time it is enabled. Players in a test variant may see a countdown of
 * ads still to watch; the others get the general tip.
 */
#include "unused/ui/screens/loading/loading_tip_remove_interstitial_ad.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/core/random.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "services/ads/ad_video_manager.h"

namespace Orvale {

DESCRIBE(LoadingTipRemoveInterstitialAd, txtLoadingTip)

void LoadingTipRemoveInterstitialAd::OnEnable() {
    constexpr int kAdsLeftText = 6, kTipText = 7, kAdsToWatch = 50;
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    // No variant, the base variant or a draw of 0 leads to the general tip.
    if (variant.empty() || variant == "Base" || engine::Random::Range(0, 2) == 0)
        return txtLoadingTip->SetText(engine::ToUpper(DUtil::GetString(kTipText)));
    // 12 ads watched leave 38; 60 would give -10, which is held at 0.
    const int left = std::clamp(kAdsToWatch - AdVideoManager::Instance()->AdCountEndBattle(), 0, kAdsToWatch);
    txtLoadingTip->SetText(engine::ToUpper(DUtil::GetString(kAdsLeftText)), left);
}

}  // namespace Orvale
