#pragma once

#include "engine/ui/text_widget.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// The first two flows introduce the events. The icons of events show and hide themselves, so these flows
// don't hide them.

// Introduces the Outbreak, an event in which the player begins a second campaign for a few days.
class EventShortTimeFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_est"};
    EventShortTimeFlow();

private:
    int UnlockValue() const override { return EventShortTimeController::EST_MissionUnlockEvent; }
    bool GatesHold() override { return Object().IsActive(); }
    bool IsContentReady() const override;
};

// Introduces the list of all other events. The game has a built-in schedule for them, which begins with this
// introduction.
class EventLiveOpsFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_elo"};
    // Points at the icon again when the events have been downloaded. If the player opens the list before
    // that, the list stops this routine.
    static inline engine::PerRun<engine::RoutineHandle> FocusIconCoroutine;
    EventLiveOpsFlow();

private:
    int UnlockValue() const override;
    bool GatesHold() override { return Object().IsActive(); }
    void RunTutorial() override;
    bool IsContentReady() const override;
    void OnWaitAfterTutorial(engine::RoutineHandle wait) override { FocusIconCoroutine = wait; }
};

// Shows the player's rank in the Outbreak on the icon of its ranking. It introduces nothing.
class EventRankFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    EventRankFlow() : IconFlow(Row{.hidesIcon = false}) {}
    // Only the map of the Outbreak shows this icon.
    void UpdateActive() override { Object().SetActive(false); }

private:
    void OnSceneStart() override {}  // the base class would hide the icon here
    void OnEnable() override;
};

}  // namespace Orvale
