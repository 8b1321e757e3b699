#pragma once

#include "engine/services/service.h"

namespace engine {

// Shakes the device. A desktop has nothing to shake, and only counts.
class Vibrator : public Service<Vibrator> {
public:
    virtual void Vibrate(int /*milliseconds*/) { ++pulses; }

    int pulses = 0;
};

}  // namespace engine
