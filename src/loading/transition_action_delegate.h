#pragma once

namespace Orvale {

// What happens while the screen is covered.
class TransitionActionDelegate {
public:
    virtual void Begin() = 0;
    virtual bool IsFinished() const = 0;
    virtual void End() = 0;

protected:
    ~TransitionActionDelegate() = default;
};

}  // namespace Orvale
