#pragma once

#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

bool AreCheatsOn();  // never in a live build

// The place of a developers' panel in a screen. The panel is there while cheats are on; a player's game never
// makes it.
class CheatsOnly : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int PanelsMade() const;  // in the whole game, for the check of the live build

private:
    void OnFrame() override;

    engine::TemplateRef panel;
    engine::Ref<engine::SceneObject> made;
};

}  // namespace Orvale
