#pragma once

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace Orvale {

// The light on its object follows a curve over the time since its start, in twenty steps a second.
class SC_EF_LightAnim_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float getCurrTime() const { return currTime; }

private:
    void OnSceneStart() override;
    void OnFrame() override;

    engine::Curve LightAnimCurve;
    float DelayLight = 0, currTime = 0, demAnim = 0;  // the last counts the steps
    bool batDau = false;                              // the next step is due
};

}  // namespace Orvale
