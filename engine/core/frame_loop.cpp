#include "engine/core/frame_loop.h"

#include <array>
#include <vector>

#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/routine.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/data/wall_clock.h"
#include "engine/scene/scene.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

// If a frame takes longer, the game's time only goes on by this much. Otherwise everything would leap.
constexpr float kLongestFrame = 1.0f / 3;  // seconds

constexpr std::size_t kFrameParts = static_cast<std::size_t>(FramePart::Draw) + 1;
using JobsOfParts = std::array<std::vector<void (*)()>, kFrameParts>;

// A static variable inside a function, because other files add jobs before main begins.
JobsOfParts& Jobs() {
    static JobsOfParts jobs;
    return jobs;
}

void RunJobs(FramePart part) {
    // After an error in one job, the others still run.
    for (void (*job)() : Jobs()[static_cast<std::size_t>(part)]) Contain(/*where=*/nullptr, job);
}

PerRun<bool> quits(false);  // whether Quit was called

void StepPhysics(Clock& clock) {
    constexpr double kRoundingError = 1e-6;  // seconds
    clock.physicsDebt += clock.delta;        // the time that physics has not simulated yet
    clock.inPhysicsStep = true;
    while (clock.physicsDebt >= clock.physicsStep - kRoundingError) {
        clock.physicsDebt -= clock.physicsStep;
        World::Current().RunPhysicsSteps();  // calls OnPhysicsStep of all components
        RunJobs(FramePart::Physics);
    }
    clock.inPhysicsStep = false;
}

}  // namespace

FrameJob::FrameJob(FramePart part, void (*run)()) { Jobs()[static_cast<std::size_t>(part)].push_back(run); }

void FrameLoop::Quit() { *quits = true; }
bool FrameLoop::WantsToQuit() { return *quits; }

void FrameLoop::Start(std::uint64_t seed) {
    End();  // ends the previous run, because tests play several runs in one process
    log::SetLeast(log::Level::Info);
    Random::Seed(seed);
    World::Current();           // the first call makes the world
    MonotonicClock::Seconds();  // the first call starts this clock at 0
}

void FrameLoop::End() {
    World::EndRun();
    PerRunBase::ResetAll();
}

void FrameLoop::Step(float realSeconds) {
    Clock& clock = Clock::Current();
    World& world = World::Current();
    ++clock.frame;
    clock.unscaledDelta = std::min(realSeconds, kLongestFrame);
    clock.delta = clock.unscaledDelta * clock.scale;
    clock.now += clock.delta;
    clock.unscaledNow += clock.unscaledDelta;

    RunJobs(FramePart::Input);
    Scenes::ContinueLoading();
    world.RunSceneStarts();
    StepPhysics(clock);
    world.RunSceneStarts();  // once more, because physics steps can create components
    world.RunFrames();       // calls OnFrame of all components
    Routines::ResumeDue();
    Timer::RunDue();
    Tween::Advance();
    RunJobs(FramePart::Navigation);
    RunJobs(FramePart::Animation);
    world.RunLateFrames();
    world.EndFrame();  // removes destroyed objects
    RunJobs(FramePart::Layout);
    RunJobs(FramePart::Draw);
    Routines::ResumeAtEndOfFrame();
}

void FrameLoop::TellPause(bool paused) { World::Current().TellPause(paused); }
void FrameLoop::TellFocus(bool focused) { World::Current().TellFocus(focused); }

}  // namespace engine
