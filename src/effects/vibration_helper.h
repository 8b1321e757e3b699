#pragma once

#include "core/manual_singleton_mono.h"

namespace Orvale {

class VibrationHelper : public ManualSingletonMono<VibrationHelper> {
    DESCRIBED(engine::Component)
public:
    void PlayVibrationShort();
    void PlayVibrationLong();  // two pulses, in place of a second one that is still to come

private:
    engine::Routine<> TwoPulses();

    int VibrationMillisecond = 40;
    float VibrationDelaySecond = 0.2f;  // real ones
};

}  // namespace Orvale
