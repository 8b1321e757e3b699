#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The map is switched off while another screen is open. This shows its island as the player left it:
// `{ "use": "UI/MapBackdrop" }`.
class MapBackdrop : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
};

}  // namespace Orvale
