#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Canvas;
}

namespace Orvale {

// Switches off panels of the older screens while a battle is loaded, because only the map needs them.
// GuiManager calls it. At present its template lists no panels, so nothing is switched off.
class AutoEnableUIPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void DisableAllUIPanel();
    void Undo();  // switches on again what the last DisableAllUIPanel has switched off

private:
    std::vector<engine::Ref<engine::Canvas>> panels;
    std::vector<engine::Ref<engine::Canvas>> disable;  // the panels that DisableAllUIPanel has switched off
};

}  // namespace Orvale
