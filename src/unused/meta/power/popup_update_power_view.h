#pragma once

#include "meta/power/power_counter.h"
#include "ui/screen_wrapper.h"

namespace Orvale {

class Popup_UpdatePowerController : public PimLibs::UI::Controller {};
// The rise of the power as a popup that removes itself. Its parameters are the old and the new power. Nothing
// opens it.
class Popup_UpdatePowerView
    : public ScreenWrapper<Popup_UpdatePowerView, Popup_UpdatePowerController, ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void StartView() override;
    void UpdateView() override;

private:
    engine::Ref<engine::SceneObject> animAppear;
    engine::Ref<engine::CanvasGroup> groupContent;
    engine::Ref<PowerCounter> counter;
    float duration = 4;
    std::optional<float> elapsedTime;
    engine::Tween sequenceUpdatePower, tweenHide;
};

}  // namespace Orvale
