#include "effects/scenery/colour_data.h"

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

std::optional<engine::Colour> ParseColourData(std::string_view colorData) {
    const auto parts = engine::Split(colorData, ":");
    if (parts.size() != 4) return std::nullopt;
    const auto channel = [&](std::size_t i) {
        return static_cast<float>(engine::ParseReal(parts[i]).value_or(255)) / 255;
    };
    return engine::Colour{channel(0), channel(1), channel(2), channel(3)};
}

}  // namespace Orvale
