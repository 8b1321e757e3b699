#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A button on screens where the player can watch an ad for a reward. It leads to the pack in the shop that
// removes all ads.
class BannerRemoveAds : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsWanted();  // whether the player still has ads and can buy the pack

private:
    void OnButtonRemoveAds();
};

// A line in the shop that tells the player how to get rid of the ads between battles ("interstitial" ads).
// The line shows only while there are such ads.
class BannerRemoveInterstitialAd : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

    engine::Ref<engine::SceneObject> panel;  // contains the line
};

}  // namespace Orvale
