#pragma once

#include "engine/ui/image.h"

namespace Orvale {

class MainUIEvent;

// The fire button.
class FireBtnEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<FireBtnEvent> Instance();

    void OnPress(bool pressed);

private:
    void OnCreate() override;
    void OnDisable() override;
    static bool CheckSkipPress();

    engine::Ref<MainUIEvent> target;
    engine::Ref<engine::Image> imgFire;
};

}  // namespace Orvale
