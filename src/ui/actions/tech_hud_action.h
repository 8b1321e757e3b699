#pragma once

#include "ui/actions/action_event.h"

namespace Orvale {

// What a gun's techs tell the HUD.
DESCRIBED_ENUM(TechHudAction, int, ActiveTechEffect, DisableTechEffect, FlashTechEffect)

using TechHudActionEvent = ActionEvent<TechHudAction>;

}  // namespace Orvale
