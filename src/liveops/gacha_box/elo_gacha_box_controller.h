#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "config/tables/liveops/config_elo_gacha_box_detail.h"
#include "core/singleton.h"
#include "engine/math/vector.h"

namespace Orvale {

struct ELOConfigGachaBox;
struct EventLiveOpsGachaBoxData;
struct Prize;

// The rules of a gacha box, an event that sells boxes with one random prize each. The player buys one box or
// ten. Each box counts for the event's box level, and a higher level makes rare prizes more likely.
//
// The prize of a single box is kept in `CurReward`. If it is a gun or a skin, the player has it at once, else
// it is an owed prize (OwedPrizes). The prizes of ten boxes are saved in a list of their own until he claims
// them.
class ELOGachaBoxController : public Singleton<ELOGachaBoxController> {
public:
    // A row of the table of prizes. The row for skins doesn't say which skin the player gets, so in a reward
    // that he has won, RewardID is replaced by the name of his skin.
    using Reward = ConfigELOGachaBoxDetailRecord;
    using Rewards = std::vector<Reward>;
    static constexpr int price = 50;  // gold for one box
    static constexpr int kManyBoxes = 10;
    ~ELOGachaBoxController();

    // The tables and the progress of the event whose screen is open. nullptr if it is an event of another
    // kind.
    static const ELOConfigGachaBox* config();
    static EventLiveOpsGachaBoxData* data();
    static Prize PrizeOf(const Reward& reward);

    // ---- Odds, in percent
    static int GetBoxLevel();
    static float GetRarityRate(Rarity rarity, int level);
    static float GetItemRate(Rarity rarity);  // how likely each single prize of this rarity is

    // ---- Opening
    static int GetPrice(int boxes, float factor = 1);  // the usual price, times `factor`
    static int PriceToPay(int boxes);                  // ten boxes together cost a tenth less than usual
    // Takes the price, raises the box level, and saves the prizes. Returns false if the player has too little
    // gold, or has not claimed the prizes of earlier boxes yet.
    bool Open(int boxes);

    // ---- Claiming
    std::optional<Reward> CurReward;      // the prize of the last single box; empty after ten boxes
    void ClaimReward(engine::Vec3 from);  // claims `CurReward`; money flies from this position
    static Rewards CachedRewards();       // the prizes of ten boxes that the player has not claimed yet
    // Skins, cards and boxes are claimed with ClaimOne, because each of them is presented on a screen of its
    // own. ClaimMoney then claims everything that is left: money and tickets.
    static void ClaimOne(const Reward& reward);
    static void ClaimMoney(engine::Vec3 from);

    // For developers: if IsCheatRate is true, the table of rates gives these rates for every level, from
    // common to mythical. Live builds ignore them.
    static bool& IsCheatRate();
    static std::array<float, 5>& CheatRateGachaBox();

private:
    static void RaiseLevel(int boxes);  // counts the opened boxes for the box level
    // Draw chooses a random prize. If this is a skin, GetRewardSkin chooses one that the player lacks, or
    // returns "" if he has all. `others` are the prizes of the same purchase, so that no skin comes twice.
    static Reward Draw(const Rewards& others);
    static std::string GetRewardSkin(const Rewards& others);
    void TakeOne(const Reward& reward);            // keeps the prize of a single box
    static void TakeMany(const Rewards& rewards);  // saves the prizes of ten boxes for CachedRewards
};

}  // namespace Orvale
