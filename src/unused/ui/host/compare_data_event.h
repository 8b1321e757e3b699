/*
 * Pairs a dialog component with the controller that makes and shows it. Init has to run before
 * Show, since Show goes straight through compareDataEvent. Cloud data and both flags last only
 * until HideMe clears them.
 */
#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

// The device's progress beside the cloud's.
class CompareDataEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe();
    void HideMe();
    void BtnSaveLoadClick();
    void BtnCancelClick() { HideMe(); }

private:
    engine::Ref<engine::SceneObject> btnGroup, dataLines;
    engine::Ref<engine::Label> labelSaveLoad;
    std::vector<engine::Ref<engine::Label>> dataLocal, dataCloud;
    bool isInitialData = false, isLoadCloud = false;
    engine::Value cloudDataNode;
};

class CompareDataController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    engine::Ref<CompareDataEvent> compareDataEvent;
};

}  // namespace Orvale
