#include "effects/vibration_helper.h"

#include "engine/services/vibrator.h"

namespace Orvale {

DESCRIBE(VibrationHelper, VibrationMillisecond, VibrationDelaySecond)

void VibrationHelper::PlayVibrationShort() { engine::Vibrator::Current().Vibrate(VibrationMillisecond); }

void VibrationHelper::PlayVibrationLong() {
    StopAllRoutines();
    StartRoutine(TwoPulses());
}

engine::Routine<> VibrationHelper::TwoPulses() {
    PlayVibrationShort();
    if (VibrationDelaySecond > 0) co_await engine::RealSeconds(VibrationDelaySecond);
    PlayVibrationShort();
}

}  // namespace Orvale
