#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A piece of a ceiling that falls down, lies on the ground for a while, and then sinks into it.
class ObjectFallDown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float Distance = 0;  // metres that the piece falls

private:
    void OnEnable() override;
    void OnFrame() override;

    // Seconds. All but `Duration` count from the moment at which the object is switched on.
    float Delay = 0, Duration = 1;  // the start of the fall, and how long the fall takes
    float DelayDisable = 0;         // the moment at which the piece begins to sink
    float DurationTotal = 0;        // the moment at which the piece has sunk by a metre
    float age = 0;
};

}  // namespace Orvale
