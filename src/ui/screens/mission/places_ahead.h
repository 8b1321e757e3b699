#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Draws the places of the offered missions once, as small as can be, while the map opens. Their light is
// computed by that and kept, so the missions' cards show finished pictures at once.
class PlacesAhead : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    engine::Routine<> LookAtAll();
};

}  // namespace Orvale
