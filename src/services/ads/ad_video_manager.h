#pragma once

#include "core/singleton_behaviour.h"
#include "services/ads/interstitial_ad_controller.h"

namespace Orvale {

// The game's way to full-screen ads. Absent in a game that has none.
class AdVideoManager : public SingletonBehaviour<AdVideoManager> {
    DESCRIBED(SingletonBehaviour)
public:
    engine::Ref<InterstitialAdController> interstitialAdController;

    int AdCountEndBattle() const;  // rewarded ads that the player has watched at ends of battles
};

}  // namespace Orvale
