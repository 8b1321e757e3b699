#pragma once

#include <map>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"

namespace engine {
class DateTime;
}

namespace Orvale {

struct ConfigMysteryRewardRecord;
struct MysteryEventData;

// A reward of the board, and the light that stops on it.
class MysteryRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(const ConfigMysteryRewardRecord& reward);
    void SetReceived(bool isReceived);
    void ActiveHighlightEff(bool isOn) { Highlight->SetActive(isOn); }

    const ConfigMysteryRewardRecord* Record = nullptr;

private:
    engine::Ref<engine::Image> IconSprt;
    engine::Ref<engine::Label> NumberLbl;
    engine::Ref<engine::SceneObject> ReceivedObj, Highlight;
};

// The first screen of the mystery spin: each spin wins another reward of the board, at a rising price.
// Nothing opens it, fills its board or takes the price; SpinView is the one that followed it.
class MysteryEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Reward = const ConfigMysteryRewardRecord*;
    static constexpr StoredInt KillTrakLastShownCount{{"KillTrakLastShownCount", Space::Normal}, 10000};

    void SetBoard(std::vector<Reward> rewards);
    void ShowEvent();
    void DoPurchase();  // once a spend of gold has succeeded
    void Reset();       // for developers
    void AddReward(const ConfigMysteryRewardRecord& record);

    int GenerateRewardID() const;                              // -1 for none
    std::string GetPrice() const;                              // empty after the last
    static int RemainingStock(const engine::DateTime& start);  // of the limited reward, which seems to sell
    bool IsSpinning() const { return spin.IsRunning(); }

private:
    static MysteryEventData& Progress();
    static bool IsReceived(Reward reward);
    static int WeightOf(Reward reward);
    int WeightBonus(Reward reward) const;
    std::vector<Reward> Available() const;
    MysteryRewardItem* CellOf(int id) const;

    void OnFrame() override;
    engine::Routine<> Spin();
    void Receive(int id);
    void UpdatePrice();
    void ShowInfo();
    void SetupKillTrak();

    engine::ListOf<MysteryRewardItem> items;
    engine::Ref<engine::Label> Lbprice, lbEventName, lbEventTime, _limitCountDown;
    engine::Ref<engine::SceneObject> iconDiamond, cover, CheatBtn, _killTrakHolder;
    engine::Ref<engine::Button> purchaseBtn;
    engine::Curve AnimSpinCurve = engine::Curve::Linear(0.4f, 3);
    float SplitPerRewardTime = 0.15f;

    std::vector<Reward> configs;
    std::vector<int> pricesList;
    engine::RoutineHandle spin;
};

}  // namespace Orvale
