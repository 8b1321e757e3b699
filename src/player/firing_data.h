#pragma once

namespace Orvale {

class PlayerController;

// Whether a player's trigger is pressed, and whether his gun may fire again: after each shot, a gun has to
// wait for its interval, `GunController::fireRate`.
struct FiringData {
    enum class eCountFireRate { Counting, End };  // End: the interval is over, and the gun may fire

    void Reset() { countFireRateState = eCountFireRate::Counting; }  // each shot calls this
    void SetEnd() {
        countFireRate = 0;
        countFireRateState = eCountFireRate::End;
    }
    bool IsEnd() const { return countFireRateState == eCountFireRate::End; }
    void UpdateCountFireRate(PlayerController& player);

    bool isFireBtnPressed = false;
    float countFireRate = 0;  // seconds of game time since the last shot
    eCountFireRate countFireRateState = eCountFireRate::Counting;
};

}  // namespace Orvale
