#include "engine/render/window.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/render/gl.h"

namespace engine {
namespace {

using Kind = WindowEvent::Kind;

[[noreturn]] void Fail(const std::string& what) { throw Error(what + ": " + SDL_GetError()); }

bool SwitchesFullScreen(const SDL_Keysym& key) {
    const bool isEnter = key.sym == SDLK_RETURN || key.sym == SDLK_KP_ENTER;
    return key.sym == SDLK_F11 || (isEnter && key.mod & KMOD_ALT);
}

// Whether the keyboard prints Latin letters. The letter N stands for all of them.
bool HasLatinLetters() { return SDL_GetScancodeFromKey(SDLK_n) != SDL_SCANCODE_UNKNOWN; }

}  // namespace

std::string KeyName(const SDL_Keysym& key, bool isOnLatinKeyboard) {
    if (key.sym == SDLK_AC_BACK) return "Escape";
    const bool prints = key.sym > SDLK_SPACE && !(key.sym & SDLK_SCANCODE_MASK);
    return prints && !isOnLatinKeyboard ? SDL_GetScancodeName(key.scancode) : SDL_GetKeyName(key.sym);
}

Vec2 Window::SizeFor(Vec2 room) {
    constexpr Vec2 kSmall{1280, 720};  // pixels
    constexpr float kTitleBar = 40;    // pixels of height
    const float largestScale = std::min(room.x / kSmall.x, (room.y - kTitleBar) / kSmall.y);
    // Two thirds of the largest size that fits, but at least kSmall if that fits.
    return kSmall * std::min(largestScale, std::max(1.0f, largestScale * 2 / 3));
}

Window::Window(const std::string& title, int width, int height, Sort sort) {
    const bool isHidden = sort == Sort::Hidden;
    // Without these hints SDL may report a finger a second time as a mouse, and the mouse as a finger.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    constexpr int kKeepsValue = 0;  // a value that the user has set himself stays
    // NVIDIA's driver lets finished frames wait in a queue, so the picture would lag behind the mouse.
    setenv("__GL_MaxFramesAllowed", "1", kKeepsValue);
    // Threads of Mesa's software driver may write into freed memory (docs/testing.md). With 0 there are none.
    if (isHidden) setenv("LP_NUM_THREADS", "0", kKeepsValue);
    if (SDL_VideoInit(isHidden ? "offscreen" : nullptr)) Fail("No screen");
    // On a machine without a screen, SDL chooses the driver "offscreen" by itself, and nobody would see the
    // game.
    if (!isHidden && !SDL_getenv("SDL_VIDEODRIVER") &&
        std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        throw Error("there is no screen for the window; ./play --headless needs none");
    if (!width) {
        SDL_Rect room{0, 0, 1920, 1080};  // stays if SDL does not know the screen's size
        SDL_GetDisplayUsableBounds(0, &room);
        const Vec2 size = SizeFor({static_cast<float>(room.w), static_cast<float>(room.h)});
        width = static_cast<int>(size.x);
        height = static_cast<int>(size.y);
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the renderer has a depth buffer of its own
    const unsigned flags = SDL_WINDOW_OPENGL |
                           (isHidden ? SDL_WINDOW_HIDDEN : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI) |
                           (sort == Sort::FullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
    if (!window) Fail("The window does not open");
    context = SDL_GL_CreateContext(window);
    if (!context) {
        SDL_DestroyWindow(window);
        throw Error(
            "the game needs OpenGL 3.3, which this machine's graphics driver lacks; a newer one may have it");
    }
    SDL_GL_SetSwapInterval(interval);
    gl::Load(SDL_GL_GetProcAddress);
}

Window::~Window() {
    gl::Unload();
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_VideoQuit();
}

Vec2 Window::Size() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

int Window::RefreshRate() const {
    constexpr int kUsualRate = 60;
    SDL_DisplayMode mode;
    const int failed = SDL_GetCurrentDisplayMode(std::max(0, SDL_GetWindowDisplayIndex(window)), &mode);
    const bool isUnknown = failed || mode.refresh_rate <= 0;
    return isUnknown ? kUsualRate : mode.refresh_rate;
}

float Window::DotsPerInch() const {
    float dots = 0;
    SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(window)), &dots, nullptr, nullptr);
    return dots;
}

void Window::Present(int refreshes) {
    const bool isNewInterval = refreshes != interval;
    interval = refreshes;
    if (isNewInterval) SDL_GL_SetSwapInterval(refreshes);
    SDL_GL_SwapWindow(window);
}

bool Window::CatchMouse(bool isCaught) {
    if (SDL_SetRelativeMouseMode(isCaught ? SDL_TRUE : SDL_FALSE)) return false;  // SDL gives 0 if it worked
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    // The pointer appears in the middle, where the player looks for it.
    if (!isCaught) SDL_WarpMouseInWindow(window, width / 2, height / 2);
    if (isCaught)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
    // While the mouse is caught, letters are keys of the game, which an input method would otherwise take for
    // a text. On devices with a screen keyboard, text input is off anyway until a text field needs it.
    if (SDL_HasScreenKeyboardSupport()) return true;
    if (isCaught)
        SDL_StopTextInput();
    else
        SDL_StartTextInput();
    return true;
}

bool Window::SwitchFullScreen() {
    const bool isFull = SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
}

void Window::WaitForEvent(double seconds) {
    SDL_WaitEventTimeout(nullptr, static_cast<int>(std::ceil(seconds * 1000)));
}

bool Window::MachineIsOnBattery() { return SDL_GetPowerInfo(nullptr, nullptr) == SDL_POWERSTATE_ON_BATTERY; }

std::vector<WindowEvent> Window::TakeEvents() {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    const Vec2 size = Size();
    // Turns shares of the window's size, from its upper left corner, into pixels from its lower left corner.
    const auto place = [&](float x, float y) { return Vec2{x * size.x, (1 - y) * size.y}; };
    // SDL gives the mouse's position in units of the window, which can be larger than pixels.
    const auto mouse = [&](int x, int y) {
        return place((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                     (static_cast<float>(y) + 0.5f) / static_cast<float>(height));
    };
    const auto finger = [](const SDL_TouchFingerEvent& event) {
        // SDL's ids can be too large for an int, so only the last three digits count. 0 is the mouse.
        return static_cast<int>(event.fingerId % 1000) + 1;
    };

    const bool isCaught = SDL_GetRelativeMouseMode();
    std::vector<WindowEvent> events;
    // The left button is the pointer. While the mouse is caught, this button is a key, as the right one
    // always is. Other buttons have no use.
    const auto addButton = [&](int button, bool isDown, Vec2 position) {
        const bool isLeft = button == SDL_BUTTON_LEFT;
        if (isLeft && !isCaught)
            events.push_back({.kind = isDown ? Kind::PointerDown : Kind::PointerUp, .position = position});
        else if (isLeft || button == SDL_BUTTON_RIGHT)
            events.push_back({.kind = isDown ? Kind::KeyDown : Kind::KeyUp,
                              .key = std::string(isLeft ? MouseAim::kLeftButton : Input::kRightMouseButton)});
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                events.push_back({Kind::Close});
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: {
                const int button = event.button.button;
                const unsigned bit = SDL_BUTTON(button);
                const Vec2 position = mouse(event.button.x, event.button.y);
                const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
                // SDL reports no press of a button that it still takes for pressed. The press is added here.
                const bool lacksPress = !isDown && releasedElsewhere & bit;
                if (lacksPress) addButton(button, /*isDown=*/true, position);
                releasedElsewhere &= ~bit;
                addButton(button, isDown, position);
                break;
            }
            case SDL_MOUSEMOTION:
                if (isCaught)
                    events.push_back({.kind = Kind::CaughtMove,
                                      .position = {static_cast<float>(event.motion.xrel),
                                                   static_cast<float>(-event.motion.yrel)}});
                else
                    events.push_back(
                        {.kind = Kind::PointerMove, .position = mouse(event.motion.x, event.motion.y)});
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                events.push_back({event.type == SDL_FINGERDOWN ? Kind::PointerDown
                                  : event.type == SDL_FINGERUP ? Kind::PointerUp
                                                               : Kind::PointerMove,
                                  finger(event.tfinger), place(event.tfinger.x, event.tfinger.y)});
                break;
            case SDL_MOUSEWHEEL:
                events.push_back(
                    {.kind = Kind::Wheel, .position = {event.wheel.preciseX, event.wheel.preciseY}});
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (event.type == SDL_KEYDOWN && SwitchesFullScreen(event.key.keysym)) {
                    if (!event.key.repeat) events.push_back({Kind::SwitchFullScreen});
                } else if (!event.key.repeat)
                    events.push_back({.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp,
                                      .key = KeyName(event.key.keysym, HasLatinLetters())});
                break;
            case SDL_TEXTINPUT:
                events.push_back({.kind = Kind::Text, .key = event.text.text});
                break;
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
                    events.push_back({Kind::Focus});
                    // The buttons that SDL takes for pressed, without those that the player really holds.
                    releasedElsewhere =
                        SDL_GetMouseState(nullptr, nullptr) & ~SDL_GetGlobalMouseState(nullptr, nullptr);
                }
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) events.push_back({Kind::Blur});
                if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) events.push_back({Kind::Minimise});
                if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
                    event.window.event == SDL_WINDOWEVENT_MAXIMIZED)
                    events.push_back({Kind::Restore});
                break;
            default:
                break;
        }
    }
    return events;
}

}  // namespace engine
