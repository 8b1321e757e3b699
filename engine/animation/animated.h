#pragma once

#include "engine/scene/component.h"

namespace engine {

class Clip;

// A component that poses its object in every frame: after frames, timers and tweens, before late frames.
class Animated : public Component {
    DESCRIBED(Component)
public:
    float Speed() const { return speed; }
    void SetSpeed(float next) { speed = next; }
    void SetRealTime(bool real) { realTime = real; }  // goes on at time scale 0

    static void AdvanceAll();  // driven by the frame loop

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual void Advance(float seconds) = 0;
    // Those that the clip passes on the way from one progress to another, until one of them switches this
    // off.
    void CallEvents(const Clip& clip, double from, double to, bool loops);

private:
    float speed = 1;
    bool realTime = false;
};

}  // namespace engine
