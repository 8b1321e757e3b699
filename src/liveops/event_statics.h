#pragma once

#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"

namespace Orvale {

// Settings of the events that other features read.
struct EventStatics {
    static constexpr int KILL_BOSS_TOKEN = 20;     // event tokens for a boss
    static constexpr int loginRewardMoney = 3000;  // a day

    // By the gun's picture name: the skins whose rings of light come with an event.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::vector<int>>> RingMaterialInfo;
};

}  // namespace Orvale
