#pragma once

namespace Orvale {

// An armour that the player has.
struct InfoArmor {
    int level = 0;
    double durability = 0;  // armour points left
};

}  // namespace Orvale
