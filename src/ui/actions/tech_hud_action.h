#pragma once

#include "ui/actions/action_event.h"

namespace Orvale {

// Tech modules are additions that make a gun better. A module that strikes an enemy sends such an event, so
// that the HUD can show it. Nothing handles these events at present, because players can't get any modules.
DESCRIBED_ENUM(TechHudAction, int, ActiveTechEffect, DisableTechEffect, FlashTechEffect)

using TechHudActionEvent = ActionEvent<TechHudAction>;

}  // namespace Orvale
