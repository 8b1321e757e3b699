#include "ui/screens/loading/loading_card.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/core/random.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "meta/cards/card_system_controller.h"
#include "services/ads/ad_video_manager.h"

namespace Orvale {

DESCRIBE(LoadingCard, CardImage, CardBorder, CardBG, LightBG, Lights, CardName)
DESCRIBE(LoadingTipRemoveInterstitialAd, txtLoadingTip)

void LoadingCard::Init(const ConfigCardRecord& card) {
    using Cards = CardSystemController;
    const auto picture = Cards::GetSpriteCard(engine::ToLower(card.Image));
    CardImage->SetPicture(picture ? picture : Cards::GetSpriteCard("body shield"));
    CardName->SetText(engine::ToUpper(Cards::NameOf(card)));
    const engine::Colour colour = Cards::ColourOf(card.CardRarity);
    CardBorder->SetColour(colour);
    LightBG->SetColour(colour.WithAlpha(0.5f));
    CardBG->SetPicture(Cards::GetSpriteBGCard(card.CardRarity));
    CardBG->SetEnabled(static_cast<bool>(CardBG->ShownPicture()));
    Lights->SetActive(card.CardRarity >= CardRarity::Rare);
}

void LoadingTipRemoveInterstitialAd::OnEnable() {
    constexpr int kAdsLeftText = 6, kTipText = 7, kAdsToWatch = 50;
    const std::string variant =
        ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV");
    if (variant.empty() || variant == "Base" || engine::Random::Range(0, 2) == 0)
        return txtLoadingTip->SetText(engine::ToUpper(DUtil::GetString(kTipText)));
    const int left = std::clamp(kAdsToWatch - AdVideoManager::Instance()->AdCountEndBattle(), 0, kAdsToWatch);
    txtLoadingTip->SetText(engine::ToUpper(DUtil::GetString(kAdsLeftText)), left);
}

}  // namespace Orvale
