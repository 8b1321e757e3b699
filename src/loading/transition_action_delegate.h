#pragma once

namespace Orvale {

// A task that TransitionManager runs while it covers the screen. In the game, this is always a load.
class TransitionActionDelegate {
public:
    virtual void Begin() = 0;             // called as soon as the cover hides everything
    virtual bool IsFinished() const = 0;  // asked in each frame
    virtual void End() = 0;               // called once, before the cover fades away

protected:
    ~TransitionActionDelegate() = default;
};

}  // namespace Orvale
