#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// While the map opens, this component draws the place of each mission on the map once, in a tiny picture that
// nobody sees. The engine then computes the place's light and keeps it, so that the mission card can show the
// place without a delay.
class PlacesAhead : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    engine::Routine<> LookAtAll();
};

}  // namespace Orvale
