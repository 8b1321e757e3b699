#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"
#include "unused/meta/spinner/kill_trak_stock.h"

namespace Orvale {

struct ConfigMysteryRewardRecord;
struct MysteryEventData;

enum class MysteryRewardType {
    GameMoney,
    PayMoney,
    Grenade,
    Aidkit,
    Damage,
    Critical,
    FireRate,
    NoReloadLimited,
    InfityBulletLimited,
    EventToken,
    GunSkin,
    Gloves,
    CrossbowPiece,
    CrossbowArrow,
    CrossbowTicketf1,
    CrossbowTicketf2,
    CrossbowTicketf3,
    CrossbowTicketf4,
    Crossbow,
    RedDiamond,
    BattlePass,
    GunToken
};

// A reward of the board, and the light that stops on it.
class MysteryRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Callback = std::function<void(const ConfigMysteryRewardRecord&)>;

    void SetData(const ConfigMysteryRewardRecord& reward, Callback onSelect);
    void Select() {
        if (Record) callback(*Record);
    }
    void SetReceived(bool isReceived);
    void ActiveHighlightEff(bool isOn) { Highlight->SetActive(isOn); }

    const ConfigMysteryRewardRecord* Record = nullptr;

private:
    void ShowPicture();

    Callback callback;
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
    void SelectReward(const ConfigMysteryRewardRecord& record);

    int GenerateRewardID() const;  // -1 for none
    std::string GetPrice() const;  // empty after the last
    bool IsSpinning() const { return spin.IsRunning(); }

    // The stock of the limited reward, whose sales began then.
    void Test_KillTrakData(const engine::DateTime& start);
    const KillTrakStock& Stock() const { return stock; }

private:
    static MysteryEventData& Progress();
    static bool IsReceived(Reward reward);
    static int WeightOf(Reward reward);
    int WeightBonus(Reward reward) const;
    std::vector<Reward> Available() const;
    MysteryRewardItem* CellOf(int id) const;

    void OnFrame() override;
    void OnDisable() override { StopAllRoutines(); }
    void CheckNewSpins();
    void ActiveHighlight(int id, bool isOn);
    engine::Routine<> Spin();
    void Receive(int id);
    void UpdatePrice();
    void ShowInfo();
    void CheckKillTrak();
    void InitKillTrakData(const engine::DateTime& start);

    engine::ListOf<MysteryRewardItem> items;
    engine::Ref<engine::Label> Lbprice, lbEventName, lbEventTime, _limitCountDown;
    engine::Ref<engine::SceneObject> iconDiamond, cover, CheatBtn, _killTrakHolder;
    engine::Ref<engine::Button> purchaseBtn;
    engine::Curve AnimSpinCurve = engine::Curve::Linear(0.4f, 3);
    float SplitPerRewardTime = 0.15f;
    bool isSpinLegacy = false;  // whose spins are not counted

    std::vector<Reward> configs;
    std::vector<int> pricesList;
    int rewardGeneratedIndex = -1, oldSelectId = -1;  // ids: of what he won last, and of what he tapped
    int num_of_spin = 0;
    KillTrakStock stock;
    engine::RoutineHandle spin, stockCount;
};

}  // namespace Orvale
