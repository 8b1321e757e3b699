#include "effects/scenery/flash_light_color.h"

#include "effects/scenery/colour_data.h"

namespace Orvale {

DESCRIBE(FlashLightColor, FlashLight, FlashColor)

void FlashLightColor::SetColor(std::string_view colorData, std::size_t indexColor) {
    const auto skinColour = ParseColourData(colorData);
    FlashLight->SetColour(skinColour ? *skinColour : FlashColor.at(indexColor));
}

}  // namespace Orvale
