#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/date_time.h"
#include "game/save/stored_value.h"
#include "ui/actions/shop_actions.h"
#include "ui/gift_reward_data.h"
#include "ui/view.h"

namespace Orvale {

class ConfigMysteryReward;
struct ConfigMysteryRewardRecord;

struct SpinViewData {
    engine::DateTime StartDate;
    std::vector<int> TotalSalePer12Hour;
    int CurrentKillTrakDayInHour = 0, IndexOfTotalSale = 0;
    bool IsHaveKillTrak = false, CanPurchase = false;
    std::string CurrentPrice;
    const ConfigMysteryRewardRecord* RewardRecord = nullptr;
    int RewardGeneratedIndex = -1;
    bool IsEventValid = false, IsKillTrakAvailaible = false, CanTry = false;
    const ConfigMysteryReward* Config = nullptr;
    std::string EventName;
    engine::DateTime EndMysteryEvent;
    int RemainKillTrak = 0, LastRemainKillTrakShown = -1, AvailableRewardNum = 0;
    std::vector<int> ReceivedRewards;
};

// The state of the mystery event's paid spin, and its draw. Nothing makes one, nor gives it a table.
class SpinSubStore {
public:
    using Reward = const ConfigMysteryRewardRecord*;
    static constexpr int KillTrakSlotId = 6, kMinSSRRewardAvailable = 2;
    static constexpr std::array BigRewardSlotId{0, 2, 6};
    static SpinViewData& State();

    SpinSubStore(engine::Ref<View> view, std::function<void()> spin);
    ~SpinSubStore();
    void Dispatch(const SpinActionEvent& action);
    void UpdateData();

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
    std::vector<GiftRewardData> PrepairGift(const ConfigMysteryRewardRecord& reward) const;

    const ConfigMysteryReward* config = nullptr;
    std::vector<int> ReceivedRewards, pricesList;
    std::map<int, GiftRewardType> MapMysteryRewardType;
    int price = 0;

private:
    bool IsReceived(Reward reward) const;
    std::vector<Reward> Rows() const;

    engine::Ref<View> _spinView;
    std::function<void()> spin;
    SpinViewData _spinData;
    std::map<int, int> idTotalWeight;
};

}  // namespace Orvale
