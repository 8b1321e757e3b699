#pragma once

#include "engine/ui/text_widget.h"
#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// These two sit on the icons of the events, which show and hide themselves.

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

// The list of the live-ops events. Their built-in schedule begins with it.
class EventLiveOpsFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_elo"};
    // The list stops it when it opens.
    static inline engine::PerRun<engine::RoutineHandle> FocusIconCoroutine;
    EventLiveOpsFlow();

private:
    int UnlockValue() const override;
    bool GatesHold() override { return Object().IsActive(); }
    void RunTutorial() override;
    bool IsContentReady() const override;
    void OnWaitAfterTutorial(engine::RoutineHandle wait) override { FocusIconCoroutine = wait; }
};

// On the icon of the short-time event's ranks: the player's own.
class EventRankFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    EventRankFlow() : IconFlow(Row{.hidesIcon = false}) {}
    void UpdateActive() override { Object().SetActive(false); }  // the event's map shows it

private:
    void OnSceneStart() override {}
    void OnEnable() override;
};

}  // namespace Orvale
