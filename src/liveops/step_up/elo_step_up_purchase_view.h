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

// A step of a step-up purchase: what it holds, and the button that pays for it.
class ELO_StepUpPurchaseContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, Collected = 0, Avaliable = 1, Lock = 2)

    void Init(int step);  // its place among the steps

    MyState myState = MyState::Lock;

private:
    void OnFrame() override;
    const ConfigELOStepUpPurchaseItemsRecord& Row() const;
    void ShowRewards();
    void ShowPrice();
    void OnFreeCollectClick();
    void OnWatchAdsCollectClick();
    void OnGoldCollectClick();
    void OnIAPCollectClick();
    void OnClickMe();

    engine::Ref<engine::Image> BG;
    engine::Ref<engine::Label> titleText;
    engine::Ref<EventTimer> TimeAvailable;
    engine::Ref<engine::SceneObject> Selected, Collected, Locks, MessageGO, EffectBG, Buttons, Arrow,
        ArrowGlow;
    engine::Ref<engine::Button> collectFree, collectAds, collectGold;
    engine::Ref<MoneyButton> collectIAP;
    engine::ListOf<RewardCell> rewards;
    engine::Ref<SkinVideoButton> btnVideo;

    int index = 0;
    std::int64_t opensAt = 0;  // 0: it waits for no day
};

// The step-up purchase event: steps that are taken in order, for nothing, an ad, gold or money.
class ELO_StepUpPurchaseView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    static inline engine::Ref<ELO_StepUpPurchaseView> Instance;

    ELO_StepUpPurchaseView() : EventScreen(0) {}
    void Refresh() override;

private:
    void OnCreate() override;
    int RulesText() const override;
    engine::Routine<> ShowAllSteps();

    engine::ListOf<ELO_StepUpPurchaseContent> ListELO_StepUpPurchaseContent;
    engine::Ref<engine::ScrollView> ScrollRectRef;
};

}  // namespace Orvale
