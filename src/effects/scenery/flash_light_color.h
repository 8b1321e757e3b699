#pragma once

#include <string_view>
#include <vector>

#include "engine/render/light.h"

namespace Orvale {

// Colours the light of a shot: as a skin says, else from its palette.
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
