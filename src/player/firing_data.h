#pragma once

namespace Orvale {

class PlayerController;

// Whether a player's trigger is pressed, and whether his gun may fire again: after each shot, a gun has to
// wait for its interval, `GunController::fireRate`.
struct FiringData {
    enum class eCountFireRate { Counting, End };  // End: the interval is over, and the gun may fire

    // Each shot calls this. `countFireRate` may keep a little time: see UpdateCountFireRate.
    void Reset() { countFireRateState = eCountFireRate::Counting; }
    void SetEnd() {  // lets the gun fire at once
        countFireRate = 0;
        countFireRateState = eCountFireRate::End;
    }
    bool IsEnd() const { return countFireRateState == eCountFireRate::End; }
    void UpdateCountFireRate(PlayerController& player);  // called in each frame

    bool isFireBtnPressed = false;
    float countFireRate = 0;  // seconds of game time that count for the present interval
    eCountFireRate countFireRateState = eCountFireRate::Counting;
};

}  // namespace Orvale
