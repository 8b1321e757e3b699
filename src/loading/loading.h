#pragma once

namespace Orvale {

class LoadingManager;

// A kind of load: what is done at each of its steps, and which step follows. One step runs in a frame.
class Loading {
public:
    static constexpr int numberLoadingSteps = 100;
    static constexpr int kTouchStep = 99;

    explicit Loading(LoadingManager& manager) : manager(manager) {}
    virtual ~Loading() = default;

    virtual void Update(int step);                        // once for each step that is reached
    virtual int StepAfter(int step) { return step + 1; }  // the same one while it has to wait
    virtual bool WaitsForTouch() const { return true; }

    int currentStep = 0;  // the last one whose work has run
    bool isRunning = true;
    bool isWaiting = false;

protected:
    LoadingManager& manager;
};

}  // namespace Orvale
