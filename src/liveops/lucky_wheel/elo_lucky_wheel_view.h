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
    engine::Ref<engine::CanvasGroup> border;  // the light, when it stands on this prize

private:
    void OnClickMe();

    engine::Ref<RewardCell> Cell;
    // A shine on mythical prizes. It is not a part of the cell, which turns grey when the prize is won.
    engine::Ref<engine::SceneObject> MythicalEffect;
};

// The picture behind the board. It has another colour in each event.
class ELO_LuckyWheelFrame : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh();

private:
    engine::Ref<engine::Image> imgFrame;
};

// The screen of a lucky wheel. In spite of the name there is no wheel: a light jumps about a board with
// prizes, and stops on the one that the player wins.
class ELO_LuckyWheelView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    using Row = ConfigELOLuckyWheelDetailRecord;

    ELO_LuckyWheelView();

    void OnContainClick(ELO_LuckyWheelContent& slot);  // selects a prize, and shows more about it

private:
    void Refresh() override;
    void OnFrame() override;
    void SetSpinning(bool spins) override;
    void ShowTabs();
    void OnSpinClick();
    void Spin();                         // pays and spins; OnSpinClick asks the player before
    engine::Routine<> Chase(int wonId);  // lets the light jump about until it stops on the prize that is won
    void HandOver(int wonId);            // shows the won prize, and gives it to the player
    ELO_LuckyWheelContent& SlotOf(int id) const;          // `id` is that of a row
    void Light(const ELO_LuckyWheelContent& slot) const;  // moves the light to this prize

    int MaxRandomTime = 25;            // the light's jumps have the numbers 0 to MaxRandomTime
    engine::Curve TimeCur;             // turns the number of a jump into the seconds before the jump
    engine::Curve FinishSpinAlphaCur;  // the light's opacity in the second after it has stopped
    engine::ListOf<ELO_LuckyWheelContent> ListContent;
    engine::ListOf<engine::Button> Tabs;  // a button for each lucky wheel, if several run
    engine::Ref<engine::Button> BtnSpin;
    engine::Ref<engine::SceneObject>
        AllRewardObtained;                    // replaces `paying` when the player has won everything
    engine::Ref<engine::SceneObject> paying;  // the button for a spin and the glow behind it
    engine::Ref<engine::SceneObject> imgGlow;
    engine::Ref<ELO_LuckyWheelFrame> Frame;
    engine::Ref<EventOdds> odds;
    engine::Ref<PrizeInfo> info;  // a card that describes the prize `Selected`
    engine::Ref<ELO_LuckyWheelContent> Selected;
};

// A popup that shows a prize after a spin, and gives it to the player when he taps. Skins are presented on
// another screen.
class ELO_LuckyWheelRewardView : public View {
    DESCRIBED(View)
public:
    std::string GetBackWarning() const override;

private:
    void PreRender() override;
    void OnBtnSkipClick();  // nothing is skipped, in spite of the name: the player gets the prize

    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Des, Amount;
    bool isClaimed = false;
};

}  // namespace Orvale
