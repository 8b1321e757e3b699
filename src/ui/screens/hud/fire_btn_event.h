#pragma once

#include "engine/core/event.h"
#include "engine/ui/image.h"

namespace Orvale {

class MainUIEvent;

// The fire button.
class FireBtnEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<FireBtnEvent> Instance();

    void OnPress(bool isDown);
    engine::Event<> pressed;

private:
    static bool CheckSkipPress();  // a release is never skipped
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<MainUIEvent> target;
    engine::Ref<engine::Image> imgFire;
    bool isStillHeld = false;  // while it is gone
};

}  // namespace Orvale
