#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/math/vector.h"

namespace engine {

// A finger on the screen, from the frame in which it comes down to the one in which it goes up.
struct Touch {
    enum class Phase { Began, Held, Ended };

    int finger = 0;  // the mouse is 0
    Phase phase = Phase::Began;
    Vec2 position, start;
    Vec2 moved;               // since the last frame
    bool isOnWidget = false;  // a widget took it when it came down: the world has no part in it

    bool Began() const { return phase == Phase::Began; }
    bool Ended() const { return phase == Phase::Ended; }
};

// What the player does: touches (the mouse is one), the back key and, for developers, other keys. Widgets get
// their touches by themselves.
class Input {
public:
    static const std::vector<Touch>& Touches();
    static std::vector<Touch> WorldTouches();  // those that no widget took

    static constexpr std::string_view kRightMouseButton = "MouseRight";  // it counts as a key
    static bool BackPressed() { return !*isBackTaken && KeyPressed("Escape"); }
    static inline PerRun<bool> isBackTaken;        // by something that stands before the whole game
    static bool KeyPressed(std::string_view key);  // in this frame: "F1", "Return", "A"
    static bool KeyHeld(std::string_view key);
    static const std::string& TypedText();  // in this frame
    static Vec2 Wheel();                    // how far it turned in this frame, right and up
    static Vec2 MousePosition();
    static std::optional<Vec2> LastPointerPosition();  // of any finger or the mouse; none before the first

    // For so many real seconds, or until Unblock, touches end and no new ones begin, and keys do nothing.
    static void Block(float seconds);
    static void Unblock();
    static bool IsBlocked();

    // ---- What happened since the last frame, by the host.
    static void Press(int finger, Vec2 position);
    static void Move(int finger, Vec2 position);
    static void Release(int finger);
    static void PressKey(std::string_view key);
    static void ReleaseKey(std::string_view key);
    static void Type(std::string_view text);
    static void TurnWheel(Vec2 by);

    static void NextFrame();  // driven by the UI, which then hands out the touches
    static void SetOnWidget(int finger, bool isOnWidget);
};

}  // namespace engine
