#pragma once

#include "engine/scene/component.h"

namespace engine {

class Clip;

// The base of Animator and ClipPlayer, which move the bones of a figure in every frame: after OnFrame, timers
// and tweens, and before OnLateFrame.
class Animated : public Component {
    DESCRIBED(Component)
public:
    // A factor: 2 plays all clips twice as fast.
    float Speed() const { return speed; }
    void SetSpeed(float next) { speed = next; }
    // With real time, clips also play while the time scale is 0, as in a pause.
    void SetRealTime(bool real) { realTime = real; }

    static void AdvanceAll();  // the frame loop calls this once in every frame

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual void Advance(float seconds) = 0;  // `seconds` is the frame's time multiplied by Speed()
    // Calls the clip's events from the progress `from` to `to`. A progress of 1.5 is the middle of the second
    // time that the clip plays. If an event switches this component off, the events after it are left out.
    void CallEvents(const Clip& clip, double from, double to, bool loops);

private:
    float speed = 1;
    bool realTime = false;
};

}  // namespace engine
