#pragma once

#include <optional>
#include <string_view>

#include "engine/math/vector.h"

namespace engine {

// In a battle the mouse aims instead of pointing. The window then catches the mouse and hides the pointer,
// and the mouse moves a finger of its own, which no widget gets. When the mouse begins to move, this finger
// comes down at a place that the game has chosen. It is dragged as far as the mouse moves, and is lifted when
// the mouse rests. Input::Touches() lists it with the other fingers.
class MouseAim {
public:
    static constexpr int kFinger = -2;  // the aiming finger's number, which no real finger has
    // While the mouse aims, its left button is a key of this name.
    static constexpr std::string_view kLeftButton = "MouseLeft";

    // The game calls this in each frame, with the point of the screen at which the finger comes down. With an
    // empty `place` the mouse points again. With `isStill` the mouse stays caught, but moves no finger.
    static void SetPlace(std::optional<Vec2> place, bool isStill = false);
    static const std::optional<Vec2>& Place();  // as the game has set it
    static bool IsOn();                         // whether the window has caught the mouse

    // ---- Called by the host.
    static void SetOn(bool isCaught);  // after a change, the mouse's buttons count as released
    static void Move(Vec2 by);         // right and up, in the mouse's own unit
};

}  // namespace engine
