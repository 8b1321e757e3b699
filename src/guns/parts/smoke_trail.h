#pragma once

#include "guns/fired/fired_item.h"

namespace Orvale {

// The smoke that the bullet of the heavy rifle leaves in the air. It hurts nobody.
class SmokeTrail : public FiredItem {
    DESCRIBED(FiredItem)
public:
    // `end` is where the bullet hits. The damage of the shot is not needed.
    void Init(const FiredShot&, const engine::Vec3& end) { destination = end; }

private:
    engine::Routine<> Live() override;

    float speed = 250;  // metres a second
    engine::Vec3 destination;
};

}  // namespace Orvale
