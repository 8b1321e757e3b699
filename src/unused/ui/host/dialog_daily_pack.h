/*
 * Joins a popup's component to its controller. The controller's Init must set dialogDailyPack
 * before Hide uses it. No method here changes the labels or the icon.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"

namespace Orvale {

// It shows what its template holds.
class DialogDailyPack : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void HideMe();

private:
    engine::Ref<engine::Label> lbReceived, lbDayItem, lbAmount;
    engine::Ref<engine::Image> icon;
};

class DialogDailyPackController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Hide(Params params) override;

    engine::Ref<DialogDailyPack> dialogDailyPack;
};

}  // namespace Orvale
