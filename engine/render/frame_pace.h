#pragma once

namespace engine {

// Decides for how many refreshes of the screen each frame is shown. Usually, on a fast screen, these are
// several, because the game wants fewer frames than the screen can show. In a hurry, each refresh gets its
// own frame. If too many frames then come late, each is shown for one refresh more, so that they come evenly
// again. But they are never shown for longer than usual.
class FramePace {
public:
    void SetHurry(bool hurries);     // also forgets which frames came late
    int Refreshes(int usual) const;  // `usual` is the number for times without a hurry
    // For how many refreshes the driver is asked to wait. Some drivers count the refreshes of another, slower
    // screen. If they waited for several, far too few frames would be shown. So they are asked to wait for
    // one refresh, and the pace comes from Display::ShortestFrame.
    int Interval(int refreshes) const;
    // Whether the graphics card must finish a frame before the wait of the driver is measured. Otherwise a
    // slow card could be mistaken for such a driver.
    bool WaitsForCard() const;

    // Tells for each frame how long ago the last frame was shown, and how long the driver has waited. Both
    // times are counted in refreshes.
    void Note(double sinceLast, double waited, int usual);

private:
    bool isInHurry = false;
    int extraRefreshes = 0;  // for how many refreshes more than one a frame is shown in a hurry
    double delay = 0;        // refreshes that frames came late, beyond what is accepted
    int longWaits = 0;       // frames in a row for which the driver waited too long
};

}  // namespace engine
