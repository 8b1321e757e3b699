/*
 * Sets the panel's text before showing it; without parameters the text stays as it was.
 */
#include "unused/ui/screens/hud/panels/gui_wave_completed_event.h"

namespace Orvale {

DESCRIBE(GuiWaveCompletedEvent, txtWaveCompleted)
DESCRIBE(GuiWaveCompletedController)

void GuiWaveCompletedController::Show(Params params) {
    if (!params.empty())
        guiObject->Get<GuiWaveCompletedEvent>()->Show(static_cast<int>(params.front().AsInteger()));
    GuiController::Show(params);
}

}  // namespace Orvale
