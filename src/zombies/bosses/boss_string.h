#pragma once

#include <cstddef>
#include <string_view>

#include "terms/zombie_model.h"

namespace Orvale {

// The numbers that a mission gives to its boss, "17;-1;2": his spawn point, his set of actions (-1: any), his
// level, his route, and where he is weak.
enum class BossStr : std::size_t { PositionId, ActionId, SubBossId, Route, WeakPointKind };

// 0 where there is none.
int BossStringValue(ZombieModel boss, BossStr place);  // in the battle that runs
int BossStringValue(std::string_view bossStr, BossStr place);

}  // namespace Orvale
