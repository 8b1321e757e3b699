#pragma once

#include <cstddef>
#include <string_view>

#include "terms/zombie_model.h"

namespace Orvale {

// The numbers that a mission gives to its boss. They are a text such as "17;-1;2", and these are their places
// in it.
enum class BossStr : std::size_t {
    PositionId,    // the boss's spawn point
    ActionId,      // the index of his list of actions; -1 for a random list
    SubBossId,     // the boss's level
    Route,         // the index of his route through the map
    WeakPointKind  // which of his parts are open
};

// Both functions give 0 if the text has no number at this place. The first function takes the text of
// the current battle.
int BossStringValue(ZombieModel boss, BossStr place);
int BossStringValue(std::string_view bossStr, BossStr place);

}  // namespace Orvale
