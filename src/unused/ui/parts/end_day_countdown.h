#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// Shows how long the day still lasts.
class EndDayCountdown : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    bool useServerTime = false;  // else the device's
    engine::Ref<engine::Label> txtCountdown;
};

}  // namespace Orvale
