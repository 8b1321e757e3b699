#pragma once

namespace Orvale {

class GunController;

// Decides which hand fires the next shot when the player holds a gun in each hand: the one with more bullets.
// Single guns have such an object as well, but nobody asks it.
class DoubleGunBase {
public:
    explicit DoubleGunBase(GunController& gunController) : gunController(gunController) {}
    virtual ~DoubleGunBase() = default;

    virtual void HandleShotting();      // chooses the hand; called before each shot
    virtual void UltimateShooting() {}  // fires the volley of the last bullets, which only DoubleMagnum has

protected:
    GunController& gunController;
};

}  // namespace Orvale
