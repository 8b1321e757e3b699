#include "ui/parts/text_count_remain_rv.h"

#include "config/config_manager.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/interstitial_ad_controller.h"

namespace Orvale {

DESCRIBE(TextCountRemainRV, txtDesc)

void TextCountRemainRV::OnEnable() {
    constexpr int kAdsToWatch = 50;
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    // The videos of the short-time event don't count.
    if (variant.empty() || variant == "Base" || EventShortTimeController::IsInSpecialSpace())
        return txtDesc->SetText(engine::ToUpper(DUtil::GetString(8)));
    const auto& ads = AdVideoManager::Instance();
    const int watched = ads ? ads->AdCountEndBattle() : 0;
    txtDesc->SetText(engine::ToUpper(DUtil::GetString(6)), std::clamp(kAdsToWatch - watched, 0, kAdsToWatch));
}

void TextCountRemainRV::OnFrame() {
    const auto& ads = AdVideoManager::Instance();
    txtDesc->SetActive(ads && ads->interstitialAdController && ads->interstitialAdController->IsEnable());
}

}  // namespace Orvale
