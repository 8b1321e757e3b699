#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets the device's back key press the button on its object. Of several, the one that appeared last gets it.
class BackHWMine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static bool IsBackKeyDown();  // in this frame, and the game takes it
    static bool TakeBackKey();    // from all others; false, with a notice, while a lesson runs

    bool isNeedBack = true;  // else it only keeps the key from others
    float delayTimeReceiveBackKey = 0;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    float timeDelay = 0;
    std::int64_t enabledIn = -1;  // frame
};

}  // namespace Orvale
