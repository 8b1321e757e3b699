#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/vector.h"

namespace Orvale {

struct ConfigELOExchangeSpinExchangeRewardRecord;
struct ConfigELOExchangeSpinMilestoneRecord;
struct ConfigELOExchangeSpinRewardRecord;
struct ELOConfigExchangeSpin;
struct EventLiveOpsExchangeSpinData;
struct Prize;

// The rules of an exchange, an event in which the player spins for prizes and crystals, and buys other things
// with the crystals. All functions but AddCrystal are about the event whose screen is open.
class ELOExchangeSpinController {
public:
    using Reward = ConfigELOExchangeSpinRewardRecord;
    using Offer = ConfigELOExchangeSpinExchangeRewardRecord;
    using Milestone = ConfigELOExchangeSpinMilestoneRecord;
    using Counts = std::map<int, int>;  // how often the player has won each reward, by the reward's id

    static EventLiveOpsExchangeSpinData* Data();  // nullptr if no exchange is open
    static const ELOConfigExchangeSpin* Config();
    static void AddCrystal(const std::string& eventName, int count);  // a negative count spends crystals
    static Prize PrizeOf(const Reward& reward);
    static Prize PrizeOf(const Offer& offer);

    // ---- Spins. The trade that takes the price also chooses and saves all prizes. The player then claims
    // them one after the other, and each claim is a trade of its own.

    // Whether the reward can't be won any more, because the player has it or has won it often enough. Pass
    // RewardReceivedCount as `counts`.
    static bool IsRewardReceived(const Reward& reward, const Counts& counts);
    static std::vector<Reward*> RewardPool();  // the rewards that can still be won
    // Returns false if the player has too little gold, has not claimed the last spin yet, or has won
    // everything.
    static bool Spin(int times, int price);
    static const Reward& RewardOfDraw(int draw);  // `draw` is a number in the last spin, from 0
    static std::vector<int> UnclaimedDraws();     // of the last spin, in the order in which they are claimed
    static std::optional<Prize> ClaimDraw(int draw);  // empty if the draw has been claimed already

    // ---- Buying things with crystals

    // How often the player can buy the offer now. 0 if it is sold out, or if he has too few crystals.
    static int MostExchanges(const Offer& offer);
    static bool IsSoldOut(const Offer& offer);  // also true for a gun or a skin that the player has already
    // Buys the offer so many times. Money that the player gets flies from the position `from` on the screen.
    // Returns false if `times` is more than MostExchanges.
    static bool Exchange(const Offer& offer, int times, engine::Vec3 from);

    // ---- Milestones: crystals for many spins
    static bool IsClaimed(const Milestone& milestone);
    static bool CanClaim(const Milestone& milestone);
    static void ClaimMilestone(const Milestone& milestone);
};

}  // namespace Orvale
