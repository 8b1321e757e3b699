#include "ui/gui_controller.h"

#include "engine/core/describe.h"

namespace Orvale {

DESCRIBE(GuiController, PrefabPath, PrefabName, guiObject)

void GuiController::Show(Params) { OnShowUI.Raise(true); }
void GuiController::Hide(Params) { OnShowUI.Raise(false); }

}  // namespace Orvale
