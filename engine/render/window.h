#pragma once

#include <string>
#include <vector>

#include "engine/math/vector.h"

struct SDL_Keysym;
struct SDL_Window;

namespace engine {

// Something that the player or the system did to the window. Positions are pixels from its lower left corner.
struct WindowEvent {
    enum class Kind {
        PointerDown,
        PointerMove,
        PointerUp,
        CaughtMove,  // of the caught mouse, whose buttons are keys
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Focus,
        Blur,
        Minimise,
        Restore,
        SwitchFullScreen,  // F11 or Alt+Enter
        Close
    };
    Kind kind;
    int finger = 0;   // the mouse is 0, fingers on a touch screen count from 1
    Vec2 position;    // of the pointer; for the wheel and the caught mouse how far it went, up and right
    std::string key;  // "A", "Space", "Escape", which is the back key of a phone too; or the typed text
};

// A key is called after what it prints, so that M is where a French player sees it. A keyboard for another
// script prints none of the game's letters: there it is called after its place.
std::string KeyName(const SDL_Keysym& key, bool isOnLatinKeyboard);

// A window with a graphics context, which stays current while it lives. There is one at a time.
class Window {
public:
    // For one that stands on a screen with so much room: two thirds of a large one, and never more than fits.
    static Vec2 SizeFor(Vec2 room);

    // A hidden one draws without a screen, for screenshots of a game that runs without a window. One that
    // fills the screen takes the size when it no longer does. Without a size it is SizeFor() its screen.
    enum class Sort { Framed, FullScreen, Hidden };
    Window(const std::string& title, int width, int height, Sort sort);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Vec2 Size() const;                      // in pixels
    int RefreshRate() const;                // of the screen it is on
    float DotsPerInch() const;              // 0 where it doesn't tell
    void Present(int refreshes);            // shows what was drawn for so many of them; 0: at once
    std::vector<WindowEvent> TakeEvents();  // since the last call
    static void WaitForEvent(double seconds);
    static bool MachineIsOnBattery();
    bool CatchMouse(bool isCaught);  // it moves without end and is unseen; false where that can't be
    bool SwitchFullScreen();         // true when it now fills the screen

private:
    SDL_Window* window = nullptr;
    void* context = nullptr;
    int interval = 1;
    unsigned releasedElsewhere = 0;  // buttons of the mouse, until their next click
};

}  // namespace engine
