#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The piece of a ceiling that comes down, lies for a while, and sinks away.
class ObjectFallDown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float Distance = 0;

private:
    void OnEnable() override;
    void OnFrame() override;

    float Delay = 0, Duration = 1;              // of the fall
    float DelayDisable = 0, DurationTotal = 0;  // when it begins to sink, and has gone
    float age = 0;
};

}  // namespace Orvale
