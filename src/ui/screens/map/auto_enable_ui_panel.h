#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Canvas;
}

namespace Orvale {

// Switches the panels that the older screens' host has brought along off for the time of a battle.
class AutoEnableUIPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void DisableAllUIPanel();
    void Undo();

private:
    std::vector<engine::Ref<engine::Canvas>> panels;  // those that only the map needs
    std::vector<engine::Ref<engine::Canvas>> disable;
};

}  // namespace Orvale
