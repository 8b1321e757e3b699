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

// Shows the game: what the cameras see, and the UI over it. Until a window or a screenshot is asked for,
// nothing is drawn and no screen is needed.
class Display {
public:
    // From now on every frame is shown. Screen::Size() follows the window, which without a size takes one
    // that suits the screen.
    static void Open(const std::string& title, Vec2 size, bool isFullScreen = false);
    static bool IsOpen();
    static std::vector<WindowEvent> TakeEvents();  // none without a window
    static void WaitForEvent(double seconds);      // at most so long
    static bool CatchMouse(bool isCaught);
    static bool SwitchFullScreen();  // true when the window now fills the screen

    static DisplaySettings& Settings();
    static int RefreshRate();       // of the screen, a second; 60 without a window
    static float DotsPerInch();     // 0 where the screen doesn't tell
    static double ShortestFrame();  // in seconds, as the settings have it
    // For how many refreshes of a screen a frame is shown, so that at least `frameRate` or as many as it can
    // do come.
    static int RefreshesPerFrame(int refreshRate, int frameRate);

    // Of the game as it stands now.
    static Pixels TakeScreenshot();
    static void SaveScreenshot(const std::string& path) { WritePng(path, TakeScreenshot()); }
    // What a camera sees at the end of this frame goes into a picture too. `onDone` follows, also without a
    // window.
    static void Capture(const Ref<Camera>& camera, const Ref<RenderTexture>& picture,
                        std::function<void()> onDone);

    static void SetUi(void (*paint)(Painter& painter));  // what paints over the picture
    static void SetUiPreparation(void (*prepare)());     // before the cameras, in frames that are drawn
};

}  // namespace engine
