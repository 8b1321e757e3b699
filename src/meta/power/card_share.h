#pragma once

#include <map>

namespace Orvale {

using CardLevels = std::map<int, int>;  // the level of each card that the player owns, by the card's id

// Estimates how much the cards add to the damage in a battle: 0.2 for 20 %. This only changes the power that
// players see, and no battle.
double CardShareOf(const CardLevels& cards);

}  // namespace Orvale
