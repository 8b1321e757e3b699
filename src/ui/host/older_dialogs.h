#pragma once

#include "engine/scene/template.h"
#include "ui/gui_controller.h"

namespace Orvale {

// What the controllers of the older host's dialogs share.
struct OlderDialogs {
    template <class Dialog>
    static engine::Ref<Dialog> Make(GuiController& controller) {
        controller.guiObject =
            engine::Template::Named(controller.PrefabPath + controller.PrefabName)->Clone();
        return controller.guiObject->template GetBelow<Dialog>(true);
    }
    static void BackToBattle();
};

}  // namespace Orvale
