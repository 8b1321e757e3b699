#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A button beside an ad that pays: it leads to the pack without ads.
class BannerRemoveAds : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsWanted();  // he can buy that pack, and has no use for it yet

private:
    void OnButtonRemoveAds();
};

// In the store, while there are ads between battles: how to be rid of them.
class BannerRemoveInterstitialAd : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

    engine::Ref<engine::SceneObject> panel;
};

}  // namespace Orvale
