#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "game/save/stored_value.h"
#include "ui/actions/shop_actions.h"
#include "ui/gift_reward_data.h"
#include "unused/meta/spinner/spin_view_data.h"

namespace Orvale {

class SpinView;

// The state of the mystery event's paid spin, and its draw. Nothing makes one, nor gives it a table.
class SpinSubStore {
public:
    using Reward = const ConfigMysteryRewardRecord*;
    static constexpr int KillTrakSlotId = 6, kMinSSRRewardAvailable = 2;
    static constexpr std::array BigRewardSlotId{0, 2, 6};
    static constexpr auto LastRemainKillTrakShownKey = "KillTrakLastShownCount";
    static SpinViewData& State();

    explicit SpinSubStore(engine::Ref<SpinView> view);
    ~SpinSubStore();
    void Dispatch(const SpinActionEvent& action);
    void UpdateData();  // puts all that it knows into State(), and draws the view

    // ---- The draw. The weight of what has been received goes to the rest of its rarity.
    void InitGroupWeight();
    std::vector<Reward> GetAvailableListRewards() const;
    int GetTypeWeightBonus(const std::string& rarity) const;
    int GenerateRewardID() const;  // -1 for none
    Reward FindHighestNotReceivedReward() const;
    static bool IsBigReward(Reward reward);

    // ---- Paying
    void InitPrices();
    void Purchase();
    void DoPurchase();
    bool SpenDiamond();

    // ---- The count of a limited gun's sales
    static int LastRemainKillTrakShown();
    static void SetLastRemainKillTrakShown(int count);  // not below 0
    void InitKillTrakData(const engine::DateTime& start);
    void CheckKillTrakLogic(const std::optional<engine::DateTime>& startOfEventWithOne);

    void ShowInfo();
    void ShowMessageReceivedReward(const ConfigMysteryRewardRecord& reward);
    // At once. From a skin it leads on to its gun.
    static void TellOfReward(const ConfigMysteryRewardRecord& reward,
                             const std::vector<GiftRewardData>& gifts);
    std::vector<GiftRewardData> PrepairGift(const ConfigMysteryRewardRecord& reward) const;

    const ConfigMysteryReward* config = nullptr;
    std::vector<int> ReceivedRewards, pricesList;
    std::map<int, GiftRewardType> MapMysteryRewardType;
    int price = 0;
    SpinViewData _spinData;  // its maker fills in the event

private:
    bool IsReceived(Reward reward) const;
    std::vector<Reward> Rows() const;

    engine::Ref<SpinView> _spinView;
    std::map<int, int> idTotalWeight;
};

}  // namespace Orvale
