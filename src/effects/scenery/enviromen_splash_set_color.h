#pragma once

#include <string_view>
#include <vector>

#include "engine/render/particle_system.h"

namespace Orvale {

// Colours the particles with which a shot lights its surroundings: as a skin says, else from their palettes.
class EnviromenSplashSetColor : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct particleColor {
        DESCRIBED_RECORD()
        engine::Ref<engine::ParticleSystem> SplashParticle;
        std::vector<engine::Colour> Color1;
    };

    void SetColor(std::size_t colorIndex) { SetColor({}, colorIndex); }
    void SetColor(std::string_view colorData, std::size_t colorIndex);
    using Component::SetPosition;
    void SetPosition();  // to the player, at its own height

private:
    std::vector<particleColor> ParticlesColor;
};

}  // namespace Orvale
