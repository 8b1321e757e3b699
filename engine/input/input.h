#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/math/vector.h"

namespace engine {

// A finger on the screen, from the frame in which it comes down to the frame in which it goes up. Positions
// are pixels from the lower left corner.
struct Touch {
    enum class Phase { Began, Held, Ended };

    int finger = 0;  // 0 is the mouse, and MouseAim::kFinger the mouse that aims
    Phase phase = Phase::Began;
    Vec2 position, start;  // where the finger is, and where it came down
    Vec2 moved;            // since the last frame
    // Whether the finger came down on a widget. Such a touch is not meant for the game's world.
    bool isOnWidget = false;

    bool Began() const { return phase == Phase::Began; }
    bool Ended() const { return phase == Phase::Ended; }
};

// The player's input: touches, of which the mouse is one, and keys. Widgets don't need this class, since the
// touch routing (engine/ui) calls their handlers.
class Input {
public:
    static const std::vector<Touch>& Touches();
    static std::vector<Touch> WorldTouches();  // the touches that began on no widget

    static constexpr std::string_view kRightMouseButton = "MouseRight";  // the name of this button as a key
    // "Escape" is also the name of a phone's back key.
    static bool BackPressed() { return !*isBackTaken && KeyPressed("Escape"); }
    // True while an ad or a similar panel covers the whole game. The back key then closes only the panel.
    static inline PerRun<bool> isBackTaken;
    static bool KeyPressed(std::string_view key);  // whether "F1", "Return" or "A" went down in this frame
    static bool KeyHeld(std::string_view key);
    static const std::string& TypedText();  // what the player typed in this frame
    static Vec2 Wheel();          // by how many notches the mouse wheel turned in this frame, right and up
    static Vec2 MousePosition();  // pixels; stays the same while the mouse aims
    // Where the mouse or any finger was last. While the mouse aims, this is the place at which its finger
    // came down. Empty before the first input, and after the finger of the aiming mouse was lifted.
    static std::optional<Vec2> LastPointerPosition();

    // Ends all touches, and ignores new touches and all keys for so many real seconds, or until Unblock.
    static void Block(float seconds);
    static void Unblock();
    static bool IsBlocked();

    // ---- The host calls these functions to report what has happened since the last frame.
    static void Press(int finger, Vec2 position);
    static void Move(int finger, Vec2 position);
    static void Release(int finger);
    static void PressKey(std::string_view key);
    static void ReleaseKey(std::string_view key);
    static void Type(std::string_view text);
    static void TurnWheel(Vec2 by);

    // ---- Called by the touch routing, at the start of each frame.
    static void NextFrame();
    static void SetOnWidget(int finger, bool isOnWidget);
};

}  // namespace engine
