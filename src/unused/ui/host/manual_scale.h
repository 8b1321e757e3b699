#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What kind of screen this is, for older layouts.
class ManualScale : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Measure();  // it does so itself when its scene starts

    bool isScale = false;  // a tablet's
    bool isIphoneX = false, is8x5 = false;
    float screenRatio = 1.77f;

private:
    void OnSceneStart() override { Measure(); }
};

}  // namespace Orvale
