#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigEventShortTimeMilestoneRecord;

// A mark for one milestone. It lights up when the player has reached the milestone.
class EventShortTimeMilestoneRankMini : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Returns whether the milestone is reached. The reached ones light up one after the other.
    bool Init(int index, const ConfigEventShortTimeMilestoneRecord& record);

private:
    engine::Ref<engine::SceneObject> On;
    engine::Subscription wait;  // the time until the mark lights up
};

// A small panel at the top of the event's map. It shows how many milestones the player has reached, and which
// boosts he has bought. A tap opens the list of all milestones.
class EventShortTimeMilestoneMini : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether the popup that asks the player whether he wants to leave the event (EventShortTimePopupExit)
    // opens again when the back key closes the list of milestones.
    static inline engine::PerRun<bool> NeedBackToExitPopup;

    void Init();
    void SetAlpha(float alpha) { Get<engine::CanvasGroup>()->SetAlpha(alpha); }
    void SetActive(bool active) { Object().SetActive(active); }
    void OnPanelClick();

private:
    void OnEnable() override { Init(); }
    void OnFrame() override;

    engine::ListOf<EventShortTimeMilestoneRankMini> ListEventShortTimeMilestoneRankMini;
    // How many milestones the player has reached: "3 / 10"
    engine::Ref<engine::Label> CurRank;
    // Signs that the player has bought the boost for energy, or the one for tokens.
    engine::Ref<engine::SceneObject> goEnergyBoosteds, goTokenBoosteds;
};

// Two labels on the screen of the event's milestones and ranks: what the milestones count, for example
// "Bosses beaten", and how many the player has.
class EventShortTimeMilestoneSummary : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh();

private:
    engine::Ref<engine::Label> text1, text2;
};

}  // namespace Orvale
