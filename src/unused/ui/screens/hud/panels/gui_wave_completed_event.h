/*
 * Declares a panel that says a wave is completed, and its controller. The text is the same for
 * every wave, as the number is ignored.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

class GuiWaveCompletedEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int /*wave*/) { txtWaveCompleted->SetText("WAVE COMPLETED !"); }

private:
    engine::Ref<engine::Label> txtWaveCompleted;
};

class GuiWaveCompletedController : public PanelController {
    DESCRIBED(PanelController)
    void Show(Params params) override;  // the wave
};

}  // namespace Orvale
