#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Draws the places of the offered missions once, as small as can be, while the map opens. What light reaches
// in them is kept, and so their cards open whole.
class PlacesAhead : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    engine::Routine<> LookAtAll();
};

}  // namespace Orvale
