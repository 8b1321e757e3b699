#pragma once

namespace Orvale {

class PlayerController;

// A player's trigger, and the gate that lets one shot through for each interval of his gun.
struct FiringData {
    enum class eCountFireRate { Counting, End };

    void Reset() { countFireRateState = eCountFireRate::Counting; }  // at a shot
    void SetEnd() { countFireRate = 0, countFireRateState = eCountFireRate::End; }
    bool IsEnd() const { return countFireRateState == eCountFireRate::End; }
    void UpdateCountFireRate(PlayerController& player);

    bool isFireBtnPressed = false;
    float countFireRate = 0;  // scaled seconds since the last shot
    eCountFireRate countFireRateState = eCountFireRate::Counting;
};

}  // namespace Orvale
