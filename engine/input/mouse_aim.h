#pragma once

#include <optional>
#include <string_view>

#include "engine/math/vector.h"

namespace engine {

// A mouse that aims is caught and unseen. It moves a finger that no widget gets: its movement puts that
// finger down at a place of the game's choice and drags it from there without end, and where it rests, the
// finger is lifted. Input::Touches() has it like any other.
class MouseAim {
public:
    static constexpr int kFinger = -2;
    static constexpr std::string_view kLeftButton = "MouseLeft";  // it counts as a key then

    // By the game, in each frame. None: the mouse has to point. Still: it stays caught, and its finger up.
    static void SetPlace(std::optional<Vec2> place, bool isStill = false);
    static const std::optional<Vec2>& Place();
    static bool IsOn();  // whether the window holds the mouse

    // ---- By the host.
    static void SetOn(bool isHeld);  // lets go of all that the mouse held
    static void Move(Vec2 by);       // as the mouse counts it, right and up
};

}  // namespace engine
