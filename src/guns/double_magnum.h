#pragma once

#include "guns/double_gun_base.h"

namespace Orvale {

// The two revolvers. After a pause of a second both fire at once, and then in turn. When each has one bullet
// left, these two become a volley of eight shots.
class DoubleMagnum final : public DoubleGunBase {
public:
    using DoubleGunBase::DoubleGunBase;
    void HandleShotting() override;
    void UltimateShooting() override;

private:
    // For each shot of the volley, the seconds from the volley's start.
    static constexpr float rightgunultimatetrigger[] = {0, 0.15f, 0.3f, 0.45f};
    static constexpr float leftgunultimatetrigger[] = {0.05f, 0.2f, 0.35f, 0.5f};

    float lasttimeshot = 0;
};

}  // namespace Orvale
