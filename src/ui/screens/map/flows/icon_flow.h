#pragma once

#include "engine/core/event.h"
#include "game/first_time_flag.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "terms/highlight.h"
#include "terms/tutorial_priority.h"

namespace Orvale {

class ControlPointMap2DCtrl;
class QZ2TutorialNode;

// A flow opens one feature. It hides the feature's icon until the player has won a certain mission. Then the
// guide, a character who leads through the game, introduces the feature once. Each kind of flow describes
// itself with a `Row`, and overrides the functions in which it differs. map_flows.cpp adds the flows to their
// icons. An example is in docs/introductions.md.
class IconFlow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The save keeps the highest mission that the player has won in two places: as the end of the list of won
    // missions (BattleCompletedVal), and as a number of its own (HighestMissionWonId). This says which of
    // them a flow reads.
    enum class Measure { CompletedMaximum, HighestWon };

    struct Row {
        // The feature's `funcAction` in ConfigIconOnMapUI, where `missionUnlock` is the mission that opens
        // it. With nullptr the feature is always open, unless the flow overrides UnlockValue.
        const char* unlock = nullptr;
        Measure measure = Measure::CompletedMaximum;
        int least = 0;          // the feature never opens before this mission, whatever the table says
        bool hidesIcon = true;  // whether the icon is hidden until the feature opens
        FirstTimeFlag* firstShow = nullptr;                  // true until the feature has been introduced
        TutorialPriority priority = TutorialPriority::None;  // the place of the introduction in the queue
        int text = 0;                                        // the text id of what the guide says
        const char* track = "";                              // the name of the introduction in analytics
        Highlight highlight = {.maskSize = {60, 60}, .border = {30, 30}};  // the spotlight on the icon

        // Some features have to be downloaded first. The guide then points at their icon a second time, when
        // the download has ended. This flag is true until the guide has done so.
        FirstTimeFlag* firstDownload = nullptr;
        const char* content = "";  // what is downloaded, for the log
    };

    // Starts to call Check in each frame, even while the icon is hidden.
    virtual void UpdateActive();
    // Stops the flow while the player is in the Outbreak, an event with a campaign and a map of its own. The
    // code calls the event "short time", and its map the "special space".
    void OnEventShortTimeChangeState(EventShortTimeController::MyState state);
    // Waits until nothing covers the map, and moves it so that the icons are well in view.
    engine::Routine<> WaitWorldMap();
    bool IsUnlocked() const;

protected:
    explicit IconFlow(Row row) : row(row) {}

    // ---- Flows override these, if they differ
    virtual int UnlockValue() const;           // the mission that opens the feature; -1 if it is always open
    virtual void ShowIcon(bool isUnlocked);    // called in each frame
    virtual bool IsOnItsScreen() const;        // whether the player sees the icon. Usually it is on the map
    virtual bool GatesHold() { return true; }  // further conditions for the introduction
    // Called in each frame: shows or hides the icon, and starts the introduction when its time has come.
    virtual void Check();
    // Queues the introduction, and remembers in `firstShow` that it has been shown.
    virtual void RunTutorial();
    // The introduction: the guide says the text, and the player taps the icon. MoreSteps continues in the
    // feature's screen.
    virtual engine::Routine<> Steps();
    virtual engine::Routine<> MoreSteps() { co_return; }
    virtual bool IsContentReady() const { return true; }  // whether everything has been downloaded
    // Receives the routine that waits for the download, so that the flow can stop it.
    virtual void OnWaitAfterTutorial(engine::RoutineHandle) {}

    // ---- Helpers for the steps. To wait for a screen, steps use QuickTutorial::Expect, which ends the
    // introduction after 10 seconds.
    engine::Ref<ControlPointMap2DCtrl> Point() const;  // the icon; absent if the flow belongs to a button
    // A node tells QuickTutorial::ShowNode where to put the spotlight: here, on the icon.
    engine::Ref<QZ2TutorialNode> IconNode(const Highlight& highlight) const;
    engine::Routine<> Say(int text) const;
    engine::Routine<> Track(int step) const;  // tells analytics that this step of the introduction is done
    static void Block(float seconds);         // ignores all input

    void OnSceneStart() override;
    void OnDestroy() override { disposables.Dispose(); }

    const Row row;

private:
    // If the feature is still being downloaded, the guide points at the icon again when that is finished.
    // `isAfterTutorial`: the introduction has just been queued, so OnWaitAfterTutorial is called, too.
    void WaitForContent(bool isAfterTutorial);
    static engine::Routine<> FocusWhenReady(engine::Ref<IconFlow> flow);
    engine::Routine<> FocusSteps();

    engine::Subscription disposables;  // calls Check in each frame
    int unlockValue = 0;               // the mission that opens the feature
    bool hasBegun = false;             // whether UpdateActive has been called
};

}  // namespace Orvale
