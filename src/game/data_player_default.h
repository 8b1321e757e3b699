#pragma once

#include <cstdint>

namespace Orvale {

// What a new player starts with, and a few numbers for everybody.
struct DataPlayerDefault {
    static constexpr std::int64_t Default_GameMoney = 45000;
    static constexpr int GOLD_REPAIR_ARMOR = 50;  // for each point
    static constexpr int GOLD_BATTLE_LOOP = 1000;
    static constexpr int MAX_GOLD_REWARD_IN_BATTLE = 300000;
};

}  // namespace Orvale
