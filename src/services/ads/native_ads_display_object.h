#pragma once

#include "engine/scene/component.h"

namespace Orvale {

DESCRIBED_ENUM(NativeAdsForceInteractable, int, None = 0, Interactable = 1, CannotInteractable = 2)

// The place of an ad inside a screen. Those ads are switched off, so it stays empty.
class NativeAdsDisplayObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsInvisible() const { return true; }
    void SetForceInteractable(NativeAdsForceInteractable forceStatus) { forceInteractable = forceStatus; }

    NativeAdsForceInteractable forceInteractable = NativeAdsForceInteractable::None;
};

}  // namespace Orvale
