#pragma once

#include "engine/services/service.h"

namespace engine {

// Makes the device vibrate. This class is for desktops, which can't, so it only counts the calls for tests.
class Vibrator : public Service<Vibrator> {
public:
    virtual void Vibrate(int /*milliseconds*/) { ++pulses; }

    int pulses = 0;
};

}  // namespace engine
