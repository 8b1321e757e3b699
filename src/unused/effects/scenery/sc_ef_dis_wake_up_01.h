#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Draws all particles on and below its object over other effects.
class SC_EF_DisWakeUp_01 : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
};

}  // namespace Orvale
