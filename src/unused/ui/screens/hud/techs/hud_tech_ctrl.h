#pragma once

#include "engine/scene/template.h"
#include "unused/ui/screens/hud/techs/in_game_hud_item.h"

namespace Orvale {

// The holder of badges for tech modules. It makes none.
class HUDTechCtrl : public InGameHUDItem {
    DESCRIBED(InGameHUDItem)
    engine::TemplateRef _techLiteTemplate;
    engine::Ref<engine::SceneObject> _techRoot;
};

}  // namespace Orvale
