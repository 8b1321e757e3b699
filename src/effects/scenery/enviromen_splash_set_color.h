#pragma once

#include <string_view>
#include <vector>

#include "engine/render/particle_system.h"

namespace Orvale {

// Colours the particles with which a shot lights up its surroundings.
class EnviromenSplashSetColor : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct particleColor {
        DESCRIBED_RECORD()
        engine::Ref<engine::ParticleSystem> SplashParticle;
        std::vector<engine::Colour> Color1;  // the palette of these particles
    };

    void SetColor(std::size_t colorIndex) { SetColor({}, colorIndex); }
    // Takes the colour from the gun's skin (`colorData`, see ParseColourData). If this text is no colour,
    // takes the colour with the number `colorIndex` from each palette. Particles whose palette is too short
    // keep their colour.
    void SetColor(std::string_view colorData, std::size_t colorIndex);
    using Component::SetPosition;
    void SetPosition();  // moves the object to the player, but keeps its height

private:
    std::vector<particleColor> ParticlesColor;
};

}  // namespace Orvale
