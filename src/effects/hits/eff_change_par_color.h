#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Gives the particles on the same object the colour of blood. In countries where gore is not allowed, this is
// the green of "alien" blood.
class Eff_ChangeParColor final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsForcedGreen() const { return isForceGreen; }

private:
    void OnCreate() override { Choose(); }
    void OnEnable() override { Choose(); }
    void Choose();

    std::string HumanBloodColor = "FF0000", AlienBloodColor = "00FF00";
    bool UseMinMaxColor = false;  // each particle has a random colour between the two following ones
    engine::Colour HumanBloodMin, HumanBloodMax, AlienBloodMin, AlienBloodMax;
    bool isForceGreen = false;  // green in all countries; has no effect together with `UseMinMaxColor`
    bool IsEff4Player = false;  // has no effect
};

}  // namespace Orvale
