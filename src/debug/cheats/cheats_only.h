#pragma once

#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

bool AreCheatsOn();  // always false in a live build

// Marks the place in a screen where a panel for developers belongs. The panel is created when cheats are
// switched on, and destroyed when they are switched off, so it never exists in a player's game.
class CheatsOnly : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The number of these panels in the whole game. A script checks that the live build has none.
    int PanelsMade() const;

private:
    void OnFrame() override;

    engine::TemplateRef panel;
    engine::Ref<engine::SceneObject> made;  // the panel, while there is one
};

}  // namespace Orvale
