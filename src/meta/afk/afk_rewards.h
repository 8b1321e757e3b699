#pragma once

#include <cstdint>
#include <vector>

#include "meta/boxes/box_gacha_manager.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

struct GameItem {
    SpinnerRewardType ItemType = SpinnerRewardType::Cash1;
    int Amount = 0;

    bool operator==(const GameItem&) const = default;
};

// What piles up while the player is away, by the server's clock. Without that clock nothing starts or pays.
class AFKRewards {
public:
    static constexpr int MAX_SECONDS_REWARD = 86400;

    // Cards that the player has already, and is still to see.
    struct Opening {
        BoxItemData box;
        BoxGachaManager::CardCounts cards;
        int levelBefore = 1, experienceBefore = 0;

        void Show() const;
    };
    struct Receipt {
        std::int64_t cash = 0, gold = 0;
        std::vector<Opening> openings;
    };

    static void StartClock();  // unless it runs
    static int ElapsedSeconds();
    static std::vector<GameItem> GetCurrentRewards();
    static Receipt Claim();  // grants all and restarts the clock, in one saved step

private:
    static Receipt GiveRewards(const std::vector<GameItem>& rewards);
    static void ResetTime();
};

}  // namespace Orvale
