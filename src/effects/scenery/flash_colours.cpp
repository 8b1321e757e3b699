#include "effects/scenery/flash_colours.h"

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(EnviromenSplashSetColor::particleColor, SplashParticle, Color1)
DESCRIBE(EnviromenSplashSetColor, ParticlesColor)
DESCRIBE(FlashLightColor, FlashLight, FlashColor)

std::optional<engine::Colour> ParseColourData(std::string_view colorData) {
    const auto parts = engine::Split(colorData, ":");
    if (parts.size() != 4) return std::nullopt;
    const auto channel = [&](std::size_t i) {
        return static_cast<float>(engine::ParseReal(parts[i]).value_or(255)) / 255;
    };
    return engine::Colour{channel(0), channel(1), channel(2), channel(3)};
}

void EnviromenSplashSetColor::SetColor(std::string_view colorData, std::size_t colorIndex) {
    const auto own = ParseColourData(colorData);
    for (const auto& [particles, palette] : ParticlesColor) {
        if (!own && colorIndex >= palette.size()) continue;
        const engine::Colour colour = own ? *own : palette[colorIndex];
        particles->SetColours(colour, colour);
    }
}

void EnviromenSplashSetColor::MoveToPlayer() {
    if (const auto& player = DSystem::instance()->player)
        SetPosition(player->Position().Flat() + engine::Vec3::Up() * Position().y);
}

void FlashLightColor::SetColor(std::string_view colorData, std::size_t indexColor) {
    const auto own = ParseColourData(colorData);
    FlashLight->SetColour(own ? *own : FlashColor.at(indexColor));
}

}  // namespace Orvale
