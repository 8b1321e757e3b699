#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Brings the particles on its object to the front: those of a screen before the canvases of a lower order,
// those of the world before other effects.
class UpParticleUI : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    int sortingOther = 5;
};

}  // namespace Orvale
