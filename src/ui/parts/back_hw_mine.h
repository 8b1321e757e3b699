#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets the device's back key ("HW" means hardware) click the button on this object. If several such buttons
// are visible, the key clicks the one that appeared last.
class BackHWMine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether the back key was pressed in this frame and nothing has used this press yet.
    static bool IsBackKeyDown();
    // Uses the press up, so that nothing else reacts to it. The result is false if a tutorial runs: then a
    // notice appears, and the caller must not go back.
    static bool TakeBackKey();

    // If this is false, the key does nothing at all while the button is visible. The background of a message
    // box uses this, so that the key never reaches the screens below.
    bool isNeedBack = true;
    float delayTimeReceiveBackKey = 0;  // real seconds from the button's appearance until it takes the key

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

    float timeDelay = 0;          // the time from which the button reacts to the key
    std::int64_t enabledIn = -1;  // the frame in which the button appeared
};

}  // namespace Orvale
