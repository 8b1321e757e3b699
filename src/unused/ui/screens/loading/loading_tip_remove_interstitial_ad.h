#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A general hint, or for a test group how many rewarded ads are left until the forced ones end.
class LoadingTipRemoveInterstitialAd : public engine::Component {
    DESCRIBED(engine::Component)
    void OnEnable() override;

    engine::Ref<engine::Label> txtLoadingTip;
};

}  // namespace Orvale
