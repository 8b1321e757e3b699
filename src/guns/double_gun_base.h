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

// Fires both at once after a pause, and makes a volley of the last two bullets.
class DoubleMagnum final : public DoubleGunBase {
public:
    using DoubleGunBase::DoubleGunBase;
    void HandleShotting() override;
    void UltimateShooting() override;

private:
    float lasttimeshot = 0;
};

}  // namespace Orvale
