#pragma once

#include <string_view>
#include <vector>

#include "engine/render/light.h"

namespace Orvale {

// Colours the light of a gun's muzzle flash.
class FlashLightColor : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetColor(std::size_t indexColor) { SetColor({}, indexColor); }
    // Takes the colour from the gun's skin (`colorData`, see ParseColourData). If this text is no colour,
    // takes the colour with the number `indexColor` from the palette.
    void SetColor(std::string_view colorData, std::size_t indexColor);

private:
    engine::Ref<engine::Light> FlashLight;
    std::vector<engine::Colour> FlashColor;  // the palette
};

}  // namespace Orvale
