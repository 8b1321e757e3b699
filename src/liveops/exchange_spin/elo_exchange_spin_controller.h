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

// The event whose spins give prizes and crystals, and whose crystals buy others. All is about the open event.
class ELOExchangeSpinController {
public:
    using Reward = ConfigELOExchangeSpinRewardRecord;
    using Offer = ConfigELOExchangeSpinExchangeRewardRecord;
    using Milestone = ConfigELOExchangeSpinMilestoneRecord;
    using Counts = std::map<int, int>;  // by the reward's id

    static EventLiveOpsExchangeSpinData* Data();
    static const ELOConfigExchangeSpin* Config();
    static void AddCrystal(const std::string& eventName, int count);  // fewer than 0 are spent
    static Prize PrizeOf(const Reward& reward);
    static Prize PrizeOf(const Offer& offer);

    // ---- Spins. A draw is final when it is paid for; each is granted alone, and noted with its grant.
    static bool IsRewardReceived(const Reward& reward, const Counts& counts);  // it can't be drawn again
    static std::vector<Reward*> RewardPool();
    static bool Spin(int times, int price);
    static const Reward& RewardOfDraw(int draw);
    static std::vector<int> UnclaimedDraws();  // of the last spin, in the order in which they are granted
    static std::optional<Prize> ClaimDraw(int draw);

    // ---- Crystals buy
    static int MostExchanges(const Offer& offer);  // 0 when it is sold out, his already, or too dear
    static bool IsSoldOut(const Offer& offer);
    static bool Exchange(const Offer& offer, int times, engine::Vec3 from);

    // ---- Many spins earn
    static bool IsClaimed(const Milestone& milestone);
    static bool CanClaim(const Milestone& milestone);
    static void ClaimMilestone(const Milestone& milestone);
};

}  // namespace Orvale
