#include "services/ads/interstitial_ad_controller.h"

#include "config/config_manager.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/core/describe.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"

namespace Orvale {

DESCRIBE(InterstitialAdController)

namespace {
constexpr int kManyRewardedAds = 50;
}

bool InterstitialAdController::IsEnable() const {
    if (GameHub::instance()->userData->purchasedCount > 0) return false;
    if (AdVideoManager::Instance()->AdCountEndBattle() < kManyRewardedAds) return true;
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    return variant.empty() || variant == "Base";
}

}  // namespace Orvale
