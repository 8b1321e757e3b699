#pragma once

#include "guns/double_gun_base.h"

namespace Orvale {

// Fires both at once after a pause, and makes a volley of the last two bullets.
class DoubleMagnum final : public DoubleGunBase {
public:
    using DoubleGunBase::DoubleGunBase;
    void HandleShotting() override;
    void UltimateShooting() override;

private:
    // Seconds from the start of the volley.
    static constexpr float rightgunultimatetrigger[] = {0, 0.15f, 0.3f, 0.45f};
    static constexpr float leftgunultimatetrigger[] = {0.05f, 0.2f, 0.35f, 0.5f};

    float lasttimeshot = 0;
};

}  // namespace Orvale
