/*
 * Clones the spinner's template and finds the LuckySpinner inside it; Init must come before Show,
 * which uses that spinner, and guiObject is set before the base Init runs.
 */
#include "unused/meta/spinner/timing_gift_controller.h"

#include "engine/core/describe.h"
#include "engine/scene/template.h"

namespace Orvale {

DESCRIBE(TimingGiftController, controlTimingGift, luckySpinner)

engine::Ref<engine::SceneObject> TimingGiftController::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    luckySpinner = guiObject->GetBelow<LuckySpinner>(true);
    return GuiController::Init();
}

void TimingGiftController::Show(Params params) {
    luckySpinner->Show();
    GuiController::Show(params);
}

}  // namespace Orvale
