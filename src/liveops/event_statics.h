#pragma once

namespace Orvale {

// Settings of the events that other features read.
struct EventStatics {
    static constexpr int KILL_BOSS_TOKEN = 20;     // event tokens for a boss
    static constexpr int loginRewardMoney = 3000;  // a day
};

}  // namespace Orvale
