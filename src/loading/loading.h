#pragma once

namespace Orvale {

class LoadingManager;

// The base of all loads. A load consists of numbered steps: a derived class says what each step does, and
// which step comes next. LoadingManager runs at most one step in a frame, so that the loading screen stays
// smooth.
class Loading {
public:
    static constexpr int numberLoadingSteps = 100;  // the last step; most loads skip some numbers
    static constexpr int kTouchStep = 99;           // here the load waits until the player touches the screen

    explicit Loading(LoadingManager& manager) : manager(manager) {}
    virtual ~Loading() = default;

    virtual void Update(int step);  // does the work of this step; called once for each step
    // The number of the next step, or `step` itself while the load has to wait. Called in each frame.
    virtual int StepAfter(int step) { return step + 1; }
    virtual bool WaitsForTouch() const { return true; }  // whether the load stops at kTouchStep

    int currentStep = 0;  // the last step whose work has begun
    // The load stays at its step while `isRunning` is false or `isWaiting` is true. No load changes them yet.
    bool isRunning = true;
    bool isWaiting = false;

protected:
    LoadingManager& manager;
};

}  // namespace Orvale
