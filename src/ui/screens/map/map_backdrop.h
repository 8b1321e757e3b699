#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The island of the world map as a background for other screens, with the zoom and the position that the
// player left it with. The map itself is switched off while another screen is open. A template adds this
// background with `{ "use": "UI/MapBackdrop" }`.
class MapBackdrop : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
};

}  // namespace Orvale
