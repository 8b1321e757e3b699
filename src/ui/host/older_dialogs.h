#pragma once

#include "engine/scene/template.h"
#include "ui/gui_controller.h"

namespace Orvale {

// Functions for controllers that show a dialog through the older GuiManager.
struct OlderDialogs {
    // Makes the controller's screen from its template, and returns the dialog component in it.
    template <class Dialog>
    static engine::Ref<Dialog> Make(GuiController& controller) {
        controller.guiObject =
            engine::Template::Named(controller.PrefabPath + controller.PrefabName)->Clone();
        return controller.guiObject->template GetBelow<Dialog>(/*withInactive=*/true);
    }
    static void BackToBattle();  // shows the HUD again; does nothing outside of battles
};

}  // namespace Orvale
