#pragma once

#include "engine/math/colour.h"

namespace Orvale {

// The colours of a health bar that is drawn in six layers, one over the other.
class RaidBossHP {
public:
    struct Layer {
        bool hasChanged = false;
        float percent = 0;  // of this layer
        engine::Colour background, foreground;
    };
    Layer GetColor(float rawPercent);

private:
    int lastIdx = 0;
};

}  // namespace Orvale
