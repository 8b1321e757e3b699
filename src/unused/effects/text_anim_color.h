#pragma once

#include "engine/render/world_text.h"

namespace Orvale {

// Colours a text in the world between two colours. A clip drives `blend`.
class TextAnimColor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    engine::Ref<engine::WorldText> textMesh;
    engine::Colour startColor, endColor;
    float blend = 1;
};

}  // namespace Orvale
