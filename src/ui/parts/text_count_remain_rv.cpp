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
    constexpr int kSkipsNextAdText = 8;  // "Skips the ad break"
    constexpr int kVideosToGoText = 6;   // "End ad breaks! Videos to go: {0}"
    // Only some players are in the test group that can get rid of the ads. Videos in the Outbreak don't
    // count.
    const std::string testGroup =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    if (testGroup.empty() || testGroup == "Base" || EventShortTimeController::IsInSpecialSpace())
        return txtDesc->SetText(engine::ToUpper(DUtil::GetString(kSkipsNextAdText)));
    const auto& ads = AdVideoManager::Instance();
    const int watched = ads ? ads->AdCountEndBattle() : 0;
    txtDesc->SetText(engine::ToUpper(DUtil::GetString(kVideosToGoText)),
                     std::clamp(kAdsToWatch - watched, 0, kAdsToWatch));
}

// The text is hidden while the game shows no ads between battles.
void TextCountRemainRV::OnFrame() {
    const auto& ads = AdVideoManager::Instance();
    txtDesc->SetActive(ads && ads->interstitialAdController && ads->interstitialAdController->IsEnable());
}

}  // namespace Orvale
