/*
 * Declares the screen of a reward board through which state and requests run in opposite
 * directions. Render copies the store's state into _data, while requests such as a trial or the
 * end of a spin leave as a SpinAction through Send. The flags, timers and current slot of a run
 * across the board are the view's own fields, apart from that state. Pictures and effects are
 * found by slot, the reward items by id.
 */
#pragma once

#include <map>
#include <vector>

#include "engine/animation/curve.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"
#include "unused/meta/spinner/kill_trak_stock.h"
#include "unused/meta/spinner/spin_sub_store.h"

namespace Orvale {

class DImage;
class SpinRewardFxItem;
class SpinRewardItem;

// The board of the mystery event. It draws SpinSubStore's state and leaves all decisions to it. Nothing opens
// it.
class SpinView : public View {
    DESCRIBED(View)
public:
    using Data = SpinViewData;

    using View::Render;
    // Ignores the state handed in and takes the store's own. The copy in _data still shares what
    // its plain pointers, such as Config, point to.
    void Render(UIState*) override { _data = SpinSubStore::State(); }
    void PreRender() override;
    void Show() override;
    void Hide() override;
    void Spin();
    void EnterTrialSkinMap() { Send(SpinAction::Try); }
    void OnSpinDone() { Send(SpinAction::SpinDone); }
    bool IsSpinning() const { return isSpin || isShowReward; }

private:
    using Reward = SpinSubStore::Reward;

    void OnCreate() override;
    void OnSceneStart() override;
    void OnFrame() override;
    void Send(SpinAction action) const;
    void Init();
    void ApplyAtlas();
    void BuildCells();
    void ReleaseCells();
    void SelectReward(Reward reward);
    void UpdatePrice();
    void ShowEventTime();
    void CheatReset();

    // ---- The run across the board
    void StepRun();
    void Reveal();
    void Focus(Reward reward);
    int RandomSlotBut(int excluded) const;  // -1 when there is no other
    bool IsReceived(int id) const;
    // A slot needs both a picture and an effect: with 12 pictures and 10 effects, slots 10 and 11
    // are refused, as is the -1 of RandomSlotBut.
    bool IsSlot(int slot) const { return slot >= 0 && slot < std::ssize(showPos) && slot < std::ssize(effs); }
    void Highlight(int slot, bool isOn);
    void Grey(int slot, bool isGrey);

    void SetupKillTrak();

    std::vector<engine::Ref<engine::Image>> showPos;  // by slot
    std::vector<engine::Ref<SpinRewardFxItem>> effs;
    std::vector<engine::Ref<DImage>> cdnSprites;  // further pictures of the event
    engine::Ref<engine::SceneObject> rewardContainer;
    engine::Ref<engine::Label> lbEventName, lbEventInfo, lbprice, limitCountDown;
    engine::Ref<engine::Button> trialBtn, cheatBtn, purchaseBtn, infoBtn;
    engine::Ref<engine::SceneObject> killTrakHolder;
    engine::Curve animSpinCurve;
    float splitPerRewardTime = 0.15f, totalSpinTime = 4, timeOffsetShowReward = 0.4f, delayShowResult = 0.5f;

    Data _data;
    std::map<int, engine::Ref<SpinRewardItem>> dicUIItems;  // by the id of their reward
    bool isSpin = false, isShowReward = false;
    float countTime = 0, countTotalTime = 0;
    int spinIndex = 0;
    KillTrakStock stock;
    engine::RoutineHandle stockCount;
};

}  // namespace Orvale
