#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets its object swell and shrink, in step with all others that have the same duration.
class SyncedPingPongScaleAnim : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float duration = 0.3f, start = 1, end = 1;
};

}  // namespace Orvale
