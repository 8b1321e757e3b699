#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Takes its object away after it has been active for a time.
class AutoDestroyObj : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float time = 0;  // seconds
    float elapsedTime = 0;
};

}  // namespace Orvale
