#pragma once

namespace Orvale {

class GunController;

// Chooses the hand of each shot of a gun that is held twice: the one with more bullets.
class DoubleGunBase {
public:
    explicit DoubleGunBase(GunController& gunController) : gunController(gunController) {}
    virtual ~DoubleGunBase() = default;

    virtual void HandleShotting();
    virtual void UltimateShooting() {}

protected:
    GunController& gunController;
};

}  // namespace Orvale
