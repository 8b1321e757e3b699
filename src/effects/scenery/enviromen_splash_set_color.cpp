#include "effects/scenery/enviromen_splash_set_color.h"

#include "effects/scenery/colour_data.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(EnviromenSplashSetColor::particleColor, SplashParticle, Color1)
DESCRIBE(EnviromenSplashSetColor, ParticlesColor)

void EnviromenSplashSetColor::SetColor(std::string_view colorData, std::size_t colorIndex) {
    const auto skinColour = ParseColourData(colorData);
    for (const auto& [particles, palette] : ParticlesColor) {
        if (!skinColour && colorIndex >= palette.size()) continue;
        const engine::Colour colour = skinColour ? *skinColour : palette[colorIndex];
        particles->SetColours(colour, colour);
    }
}

void EnviromenSplashSetColor::SetPosition() {
    if (const auto& player = GameHub::instance()->player)
        SetPosition(player->Position().Flat() + engine::Vec3::Up() * Position().y);
}

}  // namespace Orvale
