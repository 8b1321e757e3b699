#pragma once

namespace Orvale {

// The state of an armour that the player owns.
struct InfoArmor {
    int level = 0;
    double durability = 0;  // armour points left
};

}  // namespace Orvale
