#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/host/caught_mouse.h"
#include "engine/host/options.h"

namespace engine {

class TemporaryFolder;

// Runs the game, from the command line to the exit code of the process: 1 when an error was logged, else 0.
class Host {
public:
    Host();
    virtual ~Host();
    int Run(int count, const char* const* arguments);

protected:
    virtual void Open(const HostOptions& options) = 0;
    // Takes in what has happened outside, and says how many seconds the next frame lasts; 0 for no frame.
    virtual float PrepareFrame() = 0;
    virtual std::uint64_t UsualSeed() const = 0;
    virtual bool EndsByItself() const = 0;  // with the script

    static bool WasStopped();  // by a signal
    bool playsScript = false;

private:
    void Play(const HostOptions& options);
    void ChooseFolder(const HostOptions& options, bool hasProfile);

    std::unique_ptr<TemporaryFolder> freshFolder;  // for the player's files, where they go with the run
};

// In a window, by the real clock, with the mouse as the finger, until it may aim, and Escape as the back key.
class WindowHost final : public Host {
public:
    explicit WindowHost(std::string title) : title(std::move(title)) {}

private:
    void Open(const HostOptions& options) override;
    float PrepareFrame() override;
    std::uint64_t UsualSeed() const override;
    bool EndsByItself() const override { return false; }
    void WaitForFrame() const;
    void NoticeSleep();
    void SetAway(bool away);

    std::string title;
    CaughtMouse mouse;
    double lastFrame = 0, lastUsed = 0;
    // How many seconds the date is ahead of the clock, and was when the game last heard of it.
    double dateAhead = 0, dateAheadTold = 0;
    bool isAway = false, isBehind = false;
};

// Without a screen, in steps of 1/60 s, as fast as the machine can.
class HeadlessHost final : public Host {
    void Open(const HostOptions& options) override;
    float PrepareFrame() override;
    std::uint64_t UsualSeed() const override { return 1; }
    bool EndsByItself() const override { return true; }
};

}  // namespace engine
