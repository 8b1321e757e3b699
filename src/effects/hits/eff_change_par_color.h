#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Gives the particles beside it the colour of blood: green where gore is not allowed.
class Eff_ChangeParColor final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsForcedGreen() const { return isForceGreen; }

private:
    void OnCreate() override { Choose(); }
    void OnEnable() override { Choose(); }
    void Choose();

    std::string HumanBloodColor = "FF0000", AlienBloodColor = "00FF00";
    bool UseMinMaxColor = false;  // any colour between two
    engine::Colour HumanBloodMin, HumanBloodMax, AlienBloodMin, AlienBloodMax;
    bool isForceGreen = false;  // of the single colour only
    bool IsEff4Player = false;
};

}  // namespace Orvale
