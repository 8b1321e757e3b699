#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "liveops/event_screen.h"

namespace Orvale {

class EventOdds;
class PrizeInfo;
class RewardCell;
struct ConfigELOLuckyWheelDetailRecord;
struct ELOConfigLuckyWheel;

// A prize on the board of a lucky wheel.
class ELO_LuckyWheelContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Row = ConfigELOLuckyWheelDetailRecord;

    void Init(const Row& row);

    const Row* reward = nullptr;
    engine::Ref<engine::CanvasGroup> border;  // shows where the light stands

private:
    void OnClickMe();

    engine::Ref<RewardCell> Cell;
    engine::Ref<engine::SceneObject> MythicalEffect;  // beside the cell, which turns grey when it is won
};

// What lies behind the board: each event has its colour.
class ELO_LuckyWheelFrame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh();

private:
    engine::Ref<engine::Image> imgFrame;
};

// The lucky wheel event: a light jumps about a board on which each prize can be won once. Each spin costs
// more than the last one, and the odds follow what is left.
class ELO_LuckyWheelView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    using Row = ConfigELOLuckyWheelDetailRecord;

    ELO_LuckyWheelView();

    void OnContainClick(ELO_LuckyWheelContent& slot);

private:
    void Refresh() override;
    void OnFrame() override;
    void SetSpinning(bool spins) override;
    void ShowTabs();
    void OnSpinClick();
    void Spin();
    engine::Routine<> Chase(int won);
    void HandOver(int won);
    ELO_LuckyWheelContent& SlotOf(int id) const;
    void Light(const ELO_LuckyWheelContent& slot) const;

    int MaxRandomTime = 25;                     // steps of the light
    engine::Curve TimeCur, FinishSpinAlphaCur;  // seconds of each step; how bright it is while it blinks
    engine::ListOf<ELO_LuckyWheelContent> ListContent;
    engine::ListOf<engine::Button> Tabs;
    engine::Ref<engine::Button> BtnSpin;
    engine::Ref<engine::SceneObject> AllRewardObtained, paying, imgGlow;
    engine::Ref<ELO_LuckyWheelFrame> Frame;
    engine::Ref<EventOdds> odds;
    engine::Ref<PrizeInfo> info;
    engine::Ref<ELO_LuckyWheelContent> Selected;
};

// Hands over a prize that is no skin.
class ELO_LuckyWheelRewardView : public View {
    DESCRIBED(View)
public:
    std::string GetBackWarning() const override;

private:
    void PreRender() override;
    void OnBtnSkipClick();

    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Des, Amount;
    bool isClaimed = false;
};

}  // namespace Orvale
