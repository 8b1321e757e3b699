#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/referable.h"
#include "engine/render/display_settings.h"
#include "engine/render/painter.h"
#include "engine/render/png.h"
#include "engine/render/window.h"

namespace engine {

class Camera;
class RenderTexture;

// Shows the game: what the cameras see, and the UI over it. As long as there is no window, nothing is drawn
// unless somebody takes a screenshot. So tests and servers need no screen.
class Display {
public:
    // Opens the window, which then shows every frame. Screen::Size() follows the size of the window. If
    // `size` is zero, the window gets a size that suits the screen.
    static void Open(const std::string& title, Vec2 size, bool isFullScreen = false);
    static bool IsOpen();
    static std::vector<WindowEvent> TakeEvents();  // since the last call; none without a window
    static void WaitForEvent(double seconds);      // returns after this time even if there was no event
    // CatchMouse and SwitchFullScreen need an open window. A caught mouse is hidden and never stops at the
    // edge of the screen, as aiming needs it. The result is false if the system can't do that.
    static bool CatchMouse(bool isCaught);
    static bool SwitchFullScreen();  // true if the window now fills the screen

    static DisplaySettings& Settings();
    static int RefreshRate();       // the screen's refreshes a second; 60 without a window
    static float DotsPerInch();     // 0 if the screen doesn't tell
    static double ShortestFrame();  // the least number of seconds from one frame to the next
    // For how many refreshes of the screen each frame is shown, so that at least `frameRate` frames come in a
    // second. If the screen is too slow for this rate, the answer is 1.
    static int RefreshesPerFrame(int refreshRate, int frameRate);

    // A screenshot shows the game as it is now. It also works without a window.
    static Pixels TakeScreenshot();
    static void SaveScreenshot(const std::string& path) { WritePng(path, TakeScreenshot()); }
    // At the end of this frame, draws what the camera sees into `picture`, too, and then calls `onDone`.
    // Without a window, `onDone` is called although the picture stays as it was.
    static void Capture(const Ref<Camera>& camera, const Ref<RenderTexture>& picture,
                        std::function<void()> onDone);

    // The UI sets these two functions when the program starts.
    static void SetUi(void (*paint)(Painter& painter));  // `paint` draws over the picture of the cameras
    static void SetUiPreparation(void (*prepare)());     // `prepare` runs before the cameras draw a frame
};

}  // namespace engine
