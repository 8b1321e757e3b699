#pragma once

#include "meta/spinner/lucky_spinner.h"
#include "ui/gui_controller.h"

namespace Orvale {

// Brings up the lucky spinner for the older screens.
class TimingGiftController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;  // raises an error when there is no such template
    void Show(Params params) override;

    engine::Ref<engine::Component> controlTimingGift;  // the items on the wheel
    engine::Ref<LuckySpinner> luckySpinner;
};

}  // namespace Orvale
