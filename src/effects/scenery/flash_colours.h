#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/render/light.h"
#include "engine/render/particle_system.h"

namespace Orvale {

// The colour in which a shot lights its surroundings: a skin's own, or else one of a palette.

std::optional<engine::Colour> ParseColourData(std::string_view colorData);  // "255:128:0:255"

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
    void MoveToPlayer();

private:
    std::vector<particleColor> ParticlesColor;
};

class FlashLightColor : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetColor(std::size_t indexColor) { SetColor({}, indexColor); }
    void SetColor(std::string_view colorData, std::size_t indexColor);

private:
    engine::Ref<engine::Light> FlashLight;
    std::vector<engine::Colour> FlashColor;
};

}  // namespace Orvale
