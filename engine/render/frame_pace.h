#pragma once

namespace engine {

// For how many refreshes of the screen each frame is shown. Usually that are some, as a game wants fewer
// frames than a fast screen can show. In a hurry each refresh has its own. Where too many come late, each is
// then shown for one refresh longer, so that they come evenly again, but never for longer than usual.
class FramePace {
public:
    void SetHurry(bool hurries);  // begins anew
    int Refreshes(int usual) const;
    // For how many refreshes to ask the driver to wait. Some drivers count those of another, slower screen,
    // and waiting for several would leave far too few frames. Such a driver is asked for one, and the host
    // keeps the pace.
    int Interval(int refreshes) const;
    // Whether the card has to be done before the driver's wait is measured: a slow card looks like such a
    // driver.
    bool WaitsForCard() const;

    // In refreshes: the time since the last frame was shown, and how long the driver waited with this one.
    void Note(double passed, double waited, int usual);

private:
    bool isInHurry = false;
    int longer = 0;    // than one refresh
    double delay = 0;  // in refreshes, beyond what is allowed
    int longWaits = 0;
};

}  // namespace engine
