#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/host/caught_mouse.h"
#include "engine/host/options.h"

namespace engine {

class TemporaryFolder;

// Runs the game, either in a window or without a screen.
class Host {
public:
    Host();
    virtual ~Host();
    // Takes the arguments of the command line. Returns the exit code of the process: 1 when an error
    // was logged, else 0.
    int Run(int count, const char* const* arguments);

protected:
    // Opens the window, or prepares a run without one.
    virtual void Open(const HostOptions& options) = 0;
    // Handles what has happened since the last frame, such as input. Returns how many seconds the next frame
    // lasts, or 0 if there shall be no frame now.
    virtual float PrepareFrame() = 0;
    virtual std::uint64_t UsualSeed() const = 0;  // the seed if the command line has none
    // Whether the run ends when its script has ended. If so, a run without a script lasts ten seconds.
    virtual bool EndsByItself() const = 0;

    static bool WasStopped();  // whether a signal has asked the process to end
    bool playsScript = false;  // whether a script is running now

private:
    void Play(const HostOptions& options);
    void ChooseFolder(const HostOptions& options, bool hasProfile);

    // Holds the player's files in a run that shall not keep them. In other runs it is nullptr.
    std::unique_ptr<TemporaryFolder> freshFolder;
};

// Plays in a window and in real time. The mouse works like a finger, or aims when the game lets it. Escape
// is the back key.
class WindowHost final : public Host {
public:
    explicit WindowHost(std::string title) : title(std::move(title)) {}

private:
    void Open(const HostOptions& options) override;
    float PrepareFrame() override;
    std::uint64_t UsualSeed() const override;
    bool EndsByItself() const override { return false; }
    void WaitForFrame() const;
    void NoticeSleep();       // tells the game when the machine has slept
    void SetAway(bool away);  // pauses the game, or ends the pause

    std::string title;
    CaughtMouse mouse;
    double lastFrame = 0;  // when the last frame began, by SteadySeconds
    double lastUsed = 0;   // when the window last had an event, by SteadySeconds
    // How many seconds the date is ahead of the machine's clock. The number grows while the machine
    // sleeps, because its clock then stands still. `dateAheadTold` is the number at the moment when the
    // game was last told of a sleep.
    double dateAhead = 0, dateAheadTold = 0;
    bool isAway = false;    // whether the game is paused, for example because the window is minimised
    bool isBehind = false;  // whether another window has the focus
};

// Plays without a screen, as fast as the machine can. Each frame lasts 1/60 s of the game's time.
class HeadlessHost final : public Host {
    void Open(const HostOptions& options) override;
    float PrepareFrame() override;
    std::uint64_t UsualSeed() const override { return 1; }  // so all such runs are the same
    bool EndsByItself() const override { return true; }
};

}  // namespace engine
