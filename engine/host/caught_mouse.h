#pragma once

#include <optional>

#include "engine/math/vector.h"

namespace engine {

struct WindowEvent;

// The mouse of a window. While the game lets it aim (MouseAim::SetPlace) the window holds it, unless the
// player has taken it back: with Escape, by a touch of the screen, or by going to another window.
class CaughtMouse {
public:
    void Update(bool mayAim, bool (*hold)(bool isHeld));  // with what the last frame has said
    bool Takes(const WindowEvent& event);                 // true for a click that only gives it back

private:
    enum class Freed { No, ByKey, ByFinger } freed = Freed::No;
    bool hasFocus = false, isWanted = false;
    std::optional<Vec2> rests;  // where it is while a finger is used
};

}  // namespace engine
