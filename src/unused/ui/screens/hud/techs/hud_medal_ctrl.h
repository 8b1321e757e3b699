#pragma once

#include "engine/scene/template.h"
#include "ui/actions/action_event.h"
#include "unused/ui/screens/hud/techs/in_game_hud_item.h"

namespace Orvale {

DESCRIBED_ENUM(MedalHudAction, int, ActiveMedalEffect)

using MedalHudActionEvent = ActionEvent<MedalHudAction>;

// The holder of badges for medals. It makes none.
class HUDMedalCtrl : public InGameHUDItem {
    DESCRIBED(InGameHUDItem)
    engine::TemplateRef _medalLiteTemplate;
    engine::Ref<engine::SceneObject> _medalRoot;
};

}  // namespace Orvale
