#pragma once

#include <string>
#include <vector>

#include "engine/math/vector.h"

struct SDL_Keysym;
struct SDL_Window;

namespace engine {

// Something that the player or the system did to the window. Positions are pixels from the window's lower
// left corner.
struct WindowEvent {
    enum class Kind {
        PointerDown,
        PointerMove,
        PointerUp,
        CaughtMove,  // a move of the caught mouse (see CatchMouse), whose buttons are reported as keys
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Focus,  // the window gets the keyboard
        Blur,   // the window loses the keyboard
        Minimise,
        Restore,
        SwitchFullScreen,  // F11 or Alt+Enter
        Close
    };
    Kind kind;
    int finger = 0;  // the mouse is 0, fingers on a touch screen count from 1
    // The pointer's place. For CaughtMove and Wheel, this is how far the mouse moved or its wheel turned, to
    // the right and up.
    Vec2 position;
    // For KeyDown and KeyUp, the name of the key, such as "A" or "Space". A phone's back key is "Escape". For
    // Text, this is what was typed.
    std::string key;
};

// A key has the name of the letter that it prints. So M is the key on which a French player sees an M, though
// it lies elsewhere than on an English keyboard. Keyboards for other scripts print none of the game's
// letters. Their keys have the names of those in the same place of an English keyboard.
std::string KeyName(const SDL_Keysym& key, bool isOnLatinKeyboard);

// A window with a graphics context, which stays current as long as the window lives. There is one window at a
// time.
class Window {
public:
    // The size of a window on a screen with `room` pixels: two thirds of a large screen, and on a small one
    // 1280 x 720 or what fits.
    static Vec2 SizeFor(Vec2 room);

    // A hidden window draws without a screen, for screenshots of a game that runs without a window. A window
    // that fills the screen takes the given size when the player leaves full screen. With a width of 0,
    // SizeFor() chooses the size.
    enum class Sort { Framed, FullScreen, Hidden };
    Window(const std::string& title, int width, int height, Sort sort);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Vec2 Size() const;          // in pixels
    int RefreshRate() const;    // of the window's screen, in refreshes a second; 60 if that is unknown
    float DotsPerInch() const;  // of the window's screen; 0 if that is unknown
    // Shows the picture that was drawn. The next one replaces it after `refreshes` refreshes of the screen at
    // the earliest; 0 doesn't wait for a refresh.
    void Present(int refreshes);
    std::vector<WindowEvent> TakeEvents();     // the events since the last call
    static void WaitForEvent(double seconds);  // returns after `seconds` at the latest
    static bool MachineIsOnBattery();
    // A caught mouse is invisible and never reaches the edge of the screen, as aiming needs it. The result is
    // false if the system can't do that.
    bool CatchMouse(bool isCaught);
    bool SwitchFullScreen();  // true if the window now fills the screen

private:
    SDL_Window* window = nullptr;
    void* context = nullptr;  // the graphics context
    int interval = 1;         // refreshes of the screen for each picture
    // Mouse buttons (bits as in SDL_BUTTON) that were released over other windows, so that SDL still takes
    // them for pressed. Each bit is cleared with the button's next event.
    unsigned releasedElsewhere = 0;
};

}  // namespace engine
