#pragma once

#include "core/manual_singleton_mono.h"

namespace Orvale {

// Lets the player's device vibrate.
class VibrationHelper : public ManualSingletonMono<VibrationHelper> {
    DESCRIBED(engine::Component)
public:
    void PlayVibrationShort();
    void PlayVibrationLong();  // two short vibrations; cancels the second one of an earlier call

private:
    engine::Routine<> TwoPulses();

    int VibrationMillisecond = 40;
    float VibrationDelaySecond = 0.2f;  // real seconds between the two vibrations
};

}  // namespace Orvale
