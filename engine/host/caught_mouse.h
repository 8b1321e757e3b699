#pragma once

#include <optional>

#include "engine/math/vector.h"

namespace engine {

struct WindowEvent;

// Decides whether the window catches the mouse, so that the mouse aims instead of moving a pointer. The
// window does so while the game wants the mouse to aim (MouseAim::SetPlace). The player can free the mouse:
//   - with Escape, until he clicks
//   - by touching the screen, until he clicks or moves the mouse
//   - by going to another window, until he comes back
class CaughtMouse {
public:
    // Call this before each frame. `mayAim` is false while a script plays. `hold` catches or frees the mouse,
    // and returns whether the window holds it now.
    void Update(bool mayAim, bool (*hold)(bool isHeld));
    // Call this with each event of the window. Returns true for the click that catches the mouse again: the
    // game must not react to it.
    bool Takes(const WindowEvent& event);

private:
    // Whether and how the player has freed the mouse.
    enum class Freed { No, ByKey, ByFinger };
    Freed freed = Freed::No;
    bool hasFocus = false;
    bool isWanted = false;             // whether the mouse was to be caught at the last Update
    std::optional<Vec2> pointerPlace;  // where the pointer has appeared after a touch
};

}  // namespace engine
