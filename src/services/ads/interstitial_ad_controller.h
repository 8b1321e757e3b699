#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Ads between battles.
class InterstitialAdController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Not for players who have paid, nor for some who watch many ads by themselves.
    bool IsEnable() const;
};

}  // namespace Orvale
