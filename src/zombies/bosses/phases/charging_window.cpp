#include "zombies/bosses/phases/charging_window.h"

#include "engine/math/numbers.h"

namespace Orvale {

DESCRIBE(ChargingWindow::Course, delay, slowSpeed, slowDown, hold, speedUp)

ChargingWindow::Moment ChargingWindow::Update(float seconds) {
    if (!isRunning) return Moment::None;
    const bool wasWaiting = time < course.delay;  // the window was not open yet
    time += seconds;
    if (time >= course.delay + course.slowDown + course.hold + course.speedUp) {
        End();
        return Moment::Passes;
    }
    return wasWaiting && time >= course.delay ? Moment::Opens : Moment::None;
}

bool ChargingWindow::IsOpen() const { return isRunning && time >= course.delay; }

float ChargingWindow::Speed() const {
    const float sinceOpen = time - course.delay;
    const float sinceHold = sinceOpen - course.slowDown - course.hold;  // below 0 until he speeds up again
    if (!isRunning || sinceOpen < 0) return 1;
    const auto share = [](float part, float whole) { return whole > 0 ? engine::Clamp01(part / whole) : 1; };
    return sinceHold < 0 ? engine::Lerp(1, course.slowSpeed, share(sinceOpen, course.slowDown))
                         : engine::Lerp(course.slowSpeed, 1, share(sinceHold, course.speedUp));
}

}  // namespace Orvale
