#pragma once

#include "engine/core/event.h"
#include "engine/ui/image.h"

namespace Orvale {

class MainUIEvent;

// The fire button of the HUD. It fires the gun as long as the player holds it.
class FireBtnEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<FireBtnEvent> Instance();

    void OnPress(bool isDown);
    engine::Event<> pressed;  // raised by each press that isn't ignored

private:
    // Whether a press is ignored, because the tutorial wants the player to do something else first. Letting
    // go is never ignored.
    static bool CheckSkipPress();
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<MainUIEvent> target;  // the HUD
    engine::Ref<engine::Image> imgFire;
    // Whether the player held the button when it was hidden, and hasn't let go since.
    bool isStillHeld = false;
};

}  // namespace Orvale
