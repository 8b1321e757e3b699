#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigEventShortTimeMilestoneRecord;

// One milestone, lit when it is reached.
class EventShortTimeMilestoneRankMini : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // True when it is reached. Those light up one after the other.
    bool Init(int index, const ConfigEventShortTimeMilestoneRecord& record);

private:
    engine::Ref<engine::SceneObject> On;
    engine::Subscription wait;
};

// The event's milestones at the top of its map, with the boosts that run. A tap opens the whole list.
class EventShortTimeMilestoneMini : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> NeedBackToExitPopup;  // from the list, the back key leads there

    void Init();
    void SetAlpha(float alpha) { Get<engine::CanvasGroup>()->SetAlpha(alpha); }
    void SetActive(bool active) { Object().SetActive(active); }
    void OnPanelClick();

private:
    void OnEnable() override { Init(); }
    void OnFrame() override;

    engine::ListOf<EventShortTimeMilestoneRankMini> ListEventShortTimeMilestoneRankMini;
    engine::Ref<engine::Label> CurRank;
    engine::Ref<engine::SceneObject> goEnergyBoosteds, goTokenBoosteds;
};

// How far he has come, on the screen of the event's ranks.
class EventShortTimeMilestoneSummary : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh();

private:
    engine::Ref<engine::Label> text1, text2;
};

}  // namespace Orvale
