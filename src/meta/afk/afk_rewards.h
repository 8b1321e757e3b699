#pragma once

#include <cstdint>
#include <vector>

#include "meta/boxes/box_gacha_manager.h"
#include "terms/spinner_reward_type.h"

namespace Orvale {

// An amount of one kind of reward.
struct GameItem {
    SpinnerRewardType ItemType = SpinnerRewardType::Cash1;
    int Amount = 0;

    bool operator==(const GameItem&) const = default;
};

// Rewards that pile up while the player is away, from one claim to the next. Their clock follows the server's
// time. Before the server has told the time, there is nothing to claim.
class AFKRewards {
public:
    static constexpr int MAX_SECONDS_REWARD = 86400;  // rewards pile up for a day at most

    // An opened box. The player owns its cards already, but hasn't seen them yet.
    struct Opening {
        BoxItemData box;
        BoxGachaManager::CardCounts cards;
        int levelBefore = 1, experienceBefore = 0;  // the player's box level before the opening

        void Show() const;  // opens the popup that shows the cards
    };
    // What a claim has given, for the screen to show. Tickets and coins are missing, because they have no
    // animation.
    struct Receipt {
        std::int64_t cash = 0, gold = 0;
        std::vector<Opening> openings;
    };

    static void StartClock();                          // does nothing if the clock runs already
    static int ElapsedSeconds();                       // since the last claim; can exceed MAX_SECONDS_REWARD
    static std::vector<GameItem> GetCurrentRewards();  // what a claim would give now
    static Receipt Claim();  // grants all rewards and restarts the clock, in one saved step

private:
    static Receipt GiveRewards(const std::vector<GameItem>& rewards);
    static void ResetTime();  // starts the clock anew
};

}  // namespace Orvale
