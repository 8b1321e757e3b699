#pragma once

#include <vector>

#include "engine/core/per_run.h"
#include "liveops/event_screen.h"

namespace Orvale {

class EventTimer;
class MoneyButton;
class RewardCell;
class SkinVideoButton;
struct ConfigELOStepUpPurchaseItemsRecord;

// The card of one step. It shows the rewards, and a button with the price: nothing, an ad, gold or real
// money.
class ELO_StepUpPurchaseContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether the player has taken the step, can take it now, or can't take it yet.
    DESCRIBED_NESTED_ENUM(MyState, int, Collected = 0, Avaliable = 1, Lock = 2)

    void Init(int step);  // 0 is the first step

    MyState myState = MyState::Lock;

private:
    void OnFrame() override;
    const ConfigELOStepUpPurchaseItemsRecord& Row() const;  // the step in its table
    void ShowRewards();
    void ShowPrice();
    void OnFreeCollectClick();
    void OnWatchAdsCollectClick();
    void OnGoldCollectClick();
    void OnIAPCollectClick();
    void OnClickMe();  // tells the player why the step is locked

    engine::Ref<engine::Image> BG;
    engine::Ref<engine::Label> titleText;
    engine::Ref<EventTimer> TimeAvailable;  // counts down to the step's day
    // `Selected` marks the step that the player can take now. `EffectBG` is a glow behind the first step that
    // he has not taken, even if its day has not begun.
    engine::Ref<engine::SceneObject> Selected, Collected, Locks, EffectBG, Buttons;
    engine::Ref<engine::SceneObject> MessageGO;         // "Next", on the card after the open step
    engine::Ref<engine::SceneObject> Arrow, ArrowGlow;  // between this card and the next
    engine::Ref<engine::Button> collectFree, collectAds, collectGold;
    engine::Ref<MoneyButton> collectIAP;
    engine::ListOf<RewardCell> rewards;
    engine::Ref<SkinVideoButton> btnVideo;

    int index = 0;
    std::int64_t opensAt = 0;  // when the step's day begins, in seconds since 1970; 0: the step doesn't wait
};

// The screen of the step-up event. The player takes its steps in order. Some are free, and others cost an ad,
// gold or real money.
class ELO_StepUpPurchaseView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    static inline engine::Ref<ELO_StepUpPurchaseView> Instance;

    ELO_StepUpPurchaseView() : EventScreen(/*rulesText=*/0) {}  // 0, because RulesText() chooses the text
    void Refresh() override;

private:
    void OnCreate() override;
    int RulesText() const override;
    engine::Routine<> ShowAllSteps();  // scrolls to the last step and back

    engine::ListOf<ELO_StepUpPurchaseContent> ListELO_StepUpPurchaseContent;
    engine::Ref<engine::ScrollView> ScrollRectRef;
};

}  // namespace Orvale
