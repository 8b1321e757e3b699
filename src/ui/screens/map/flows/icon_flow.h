#pragma once

#include "engine/core/event.h"
#include "game/first_time_flag.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "terms/highlight.h"
#include "terms/tutorial_priority.h"

namespace Orvale {

class ControlPointMap2DCtrl;
class QZ2TutorialNode;

// Shows a feature's icon from its mission on, and has the guide introduce it once. A kind of flow is a `Row`
// and overrides what differs; map_flows.cpp says which icon carries it. See docs/introductions.md.
class IconFlow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class Measure { CompletedMaximum, HighestWon };

    struct Row {
        const char* unlock = nullptr;  // its action in ConfigIconOnMapUI; none: see UnlockValue
        Measure measure = Measure::CompletedMaximum;
        int least = 0;          // never before this mission, whatever the table says
        bool hidesIcon = true;  // until it is unlocked
        FirstTimeFlag* firstShow = nullptr;
        TutorialPriority priority = TutorialPriority::None;
        int text = 0;
        const char* track = "";
        Highlight highlight = {.maskSize = {60, 60}, .border = {30, 30}};
        FirstTimeFlag* firstDownload = nullptr;  // of a feature that waits for bundles
        const char* content = "";                // what it then waits for, in the log
    };

    virtual void UpdateActive();  // begins to check, each frame, also while its object is inactive
    void OnEventShortTimeChangeState(EventShortTimeController::MyState state);
    engine::Routine<> WaitWorldMap();
    bool IsUnlocked() const;

protected:
    explicit IconFlow(Row row) : row(row) {}

    // ---- What kinds override
    virtual int UnlockValue() const;
    virtual void ShowIcon(bool isUnlocked);
    virtual bool IsOnItsScreen() const;  // the world map
    virtual bool GatesHold() { return true; }
    virtual void Check();
    virtual void RunTutorial();                           // queues `Steps` and clears the flag
    virtual engine::Routine<> Steps();                    // the guide, the icon, and then:
    virtual engine::Routine<> MoreSteps() { co_return; }  // inside the feature's screen
    virtual bool IsContentReady() const { return true; }  // else the icon is pointed at again when it is
    virtual void OnWaitAfterTutorial(engine::RoutineHandle) {}  // the routine that waits for that

    // ---- For their steps
    engine::Ref<ControlPointMap2DCtrl> Point() const;  // absent for a flow that sits on a button
    engine::Ref<QZ2TutorialNode> IconNode(const Highlight& highlight) const;
    engine::Routine<> Say(int text) const;
    engine::Routine<> Track(int step) const;
    static void Block(float seconds);  // all input

    void OnSceneStart() override;
    void OnDestroy() override { disposables.Dispose(); }

    const Row row;

private:
    void WaitForContent(bool isAfterTutorial);
    static engine::Routine<> FocusWhenReady(engine::Ref<IconFlow> flow);
    engine::Routine<> FocusSteps();

    engine::Subscription disposables;
    int unlockValue = 0;
    bool hasBegun = false;
};

}  // namespace Orvale
