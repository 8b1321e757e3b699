#pragma once

#include <array>
#include <string>

namespace Orvale::test {

// What a player would wonder at: that he sees by other eyes than his own, that time runs slowly with nothing
// to see, and that a trigger he holds sets off nothing. Each lasts for a moment by right. Looks once a frame,
// and raises an error.
class PlayerWatch {
public:
    void Look();

    // Nothing while the view is the player's own, or while a film has it.
    static std::string WhereViewIs();

private:
    bool HoldsTriggerInVain();

    float away = 0, slowed = 0, heldInVain = 0;  // seconds
    std::array<int, 3> before{};                 // his gun, the bullets in it, and all shots
};

}  // namespace Orvale::test
