#pragma once

#include <array>
#include <string>

namespace Orvale::test {

// Finds three faults that a player would notice in a battle:
// - He sees the battle from another place than his own.
// - Time runs slowly although no film shows.
// - He holds the trigger, but his gun doesn't fire.
// For a moment, each of the three is normal. Call Look once a frame. Look throws an error if one of them
// lasts too long.
class PlayerWatch {
public:
    void Look();

    // Where the camera is, as the end of a sentence. Empty while the player sees with his own eyes, and while
    // a film such as the kill-cam moves the camera.
    static std::string WhereViewIs();

private:
    bool HoldsTriggerInVain();

    float away = 0, slowed = 0, heldInVain = 0;  // how many seconds each of the three has lasted
    // The id of the gun, the bullets in it, and all shots so far, as they were in the last frame.
    std::array<int, 3> before{};
};

}  // namespace Orvale::test
