#pragma once

namespace engine {

// Decides for how many refreshes of the screen each frame is shown. On a fast screen, a frame usually gets
// several refreshes, because the game wants fewer frames than the screen can show. In a hurry (while the
// mouse aims), each refresh gets its own frame. If too many frames come late then, each frame is shown for
// one refresh more, so that frames come evenly again. But no frame is shown for longer than usual.
class FramePace {
public:
    void SetHurry(bool hurries);     // also forgets which frames came late
    int Refreshes(int usual) const;  // for the next frame; `usual` is the number without a hurry
    // For how many refreshes the driver is asked to wait; 0 stays 0 and means no wait. Some drivers count the
    // refreshes of another, slower screen. If such a driver waited for several of these, far too few frames
    // would be shown. So it is asked to wait for one refresh, and the pace comes from Display::ShortestFrame.
    int Interval(int refreshes) const;
    // Whether the graphics card must finish a frame before the wait of the driver is measured. Otherwise the
    // wait for a slow card could look like the wait for another screen.
    bool WaitsForCard() const;

    // To be called after each frame. `sinceLast` is the time since the frame before was shown, and `waited`
    // is how long the driver has waited. Both are counted in refreshes.
    void Note(double sinceLast, double waited, int usual);

private:
    bool isInHurry = false;
    int extraRefreshes = 0;  // in a hurry, each frame is shown for 1 + extraRefreshes
    double delay = 0;        // the sum of refreshes by which frames came late, beyond what is accepted
    int longWaits = 0;       // frames in a row for which the driver waited too long
};

}  // namespace engine
