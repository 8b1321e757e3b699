#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Takes its object away as soon as the player is back on the map.
class DestroyOnEndBattle : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;
};

}  // namespace Orvale
