#include "effects/hits/eff_change_par_color.h"

#include "engine/render/particle_system.h"
#include "services/auto_detect_country.h"

namespace Orvale {

DESCRIBE(Eff_ChangeParColor, HumanBloodColor, AlienBloodColor, UseMinMaxColor, HumanBloodMin, HumanBloodMax,
         AlienBloodMin, AlienBloodMax, isForceGreen, IsEff4Player)

void Eff_ChangeParColor::Choose() {
    // The data may leave out the "#", which Colour::Parse needs.
    for (std::string* text : {&HumanBloodColor, &AlienBloodColor})
        if (text->find('#') == text->npos) text->insert(0, "#");
    const bool isAlien = AutoDetectCountry::IsKR();
    const auto particles = Get<engine::ParticleSystem>();
    if (UseMinMaxColor)
        return particles->SetColours(isAlien ? AlienBloodMin : HumanBloodMin,
                                     isAlien ? AlienBloodMax : HumanBloodMax);
    const engine::Colour colour =
        engine::Colour::Parse(isAlien || isForceGreen ? AlienBloodColor : HumanBloodColor)
            .value_or(engine::Colour::Clear());
    particles->SetColours(colour, colour);
}

}  // namespace Orvale
