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

// The event that sells boxes with one prize each, alone or ten at a time. Each box counts for the event's box
// level, and a higher level gives rarer prizes.
class ELOGachaBoxController : public Singleton<ELOGachaBoxController> {
public:
    using Reward = ConfigELOGachaBoxDetailRecord;  // of a skin that was drawn, RewardID is its name
    using Rewards = std::vector<Reward>;
    static constexpr int price = 50, kManyBoxes = 10;
    ~ELOGachaBoxController();

    static const ELOConfigGachaBox* config();  // of the open event
    static EventLiveOpsGachaBoxData* data();
    static Prize PrizeOf(const Reward& reward);

    // ---- Odds, in percent
    static int GetBoxLevel();
    static float GetRarityRate(Rarity rarity, int level);
    static float GetItemRate(Rarity rarity);  // of each prize of that rarity

    // ---- Opening
    static int GetPrice(int boxes, float factor = 1);  // a tenth less for many
    static int PriceToPay(int boxes);
    // Pays, raises the level, draws, and keeps what is drawn; false when he is short.
    bool Open(int boxes);

    // ---- Claiming
    std::optional<Reward> CurReward;  // of a single box
    void ClaimReward(engine::Vec3 from);
    static Rewards CachedRewards();  // of many boxes, not given yet
    // Skins, cards and boxes are shown one by one; money and tickets come at once.
    static void ClaimOne(const Reward& reward);
    static void ClaimMoney(engine::Vec3 from);

    // Developers can try other rates, from common to mythical, in builds that aren't live.
    static bool& IsCheatRate();
    static std::array<float, 5>& CheatRateGachaBox();

private:
    static void RaiseLevel(int boxes);
    static Reward Draw(const Rewards& others);
    static std::string GetRewardSkin(const Rewards& others);
    void TakeOne(const Reward& reward);
    static void TakeMany(const Rewards& rewards);
};

}  // namespace Orvale
