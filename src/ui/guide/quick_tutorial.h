#pragma once

#include <functional>
#include <string>

#include "core/d_heap.h"
#include "engine/core/per_run.h"
#include "engine/core/tween.h"
#include "engine/scene/component.h"
#include "terms/tutorial_priority.h"
#include "ui/rect_transform_extensions.h"

namespace engine {
class Label;
class ScrollView;
}  // namespace engine

namespace Orvale {

class QZ2TutorialNode;
class QZ2TutorialViewNew;

// The guide is a character who introduces each new feature once. An introduction is called a ticket here: a
// routine that awaits the steps below. Tickets run one after the other, the highest priority first. During
// the main tutorial (QZ2TutorialController), all tickets wait. docs/introductions.md has an example.
class QuickTutorial : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Ticket = std::function<engine::Routine<>()>;  // called when the introduction begins
    using Node = engine::Ref<QZ2TutorialNode>;          // the control that a step shows
    using AnchorPresets = RectTransformExtensions::AnchorPresets;
    // When the player has won this mission, CheckPlayExtraTutorial always returns false.
    static constexpr int ExtraTutorialLimit = 50;

    static const engine::Ref<QuickTutorial>& Instance();  // the guide; the first call creates it

    // Adds a ticket. If its owner is destroyed, the ticket is dropped. If the player leaves for a battle, the
    // running ticket is dropped, but the waiting ones stay.
    static void Push(Ticket ticket, TutorialPriority priority, const engine::Referable* owner = nullptr);
    static bool IsPlaying();
    // Whether a ticket runs and tells the player what to do. While a ticket only waits for him to close a
    // window or to come back to the map, IsPlaying is true and this is false.
    static bool IsLeading();
    static TutorialPriority CurrentPriority();  // the priority of the running ticket, or None
    static bool IsGuideShown();                 // whether the guide is on the screen and says something
    // Some screens show a hand that points at a button. Returns whether the hand may appear now. The result
    // is false if the hand is visible already.
    static bool CheckPlayExtraTutorial(const engine::SceneObject& hand);
    // Skips nothing: reads a saved switch for tests and developers. While the switch is on, no ticket begins.
    static bool SkipTutorial();
    static void SetSkipTutorial(bool skip);
    // Whether any ticket runs or waits.
    bool HasTickets() const { return IsBusy() || heapTutorial.Count() > 0; }
    void Hide();                  // hides the guide and the spotlight, but doesn't end the ticket
    void OnButtonSkipTutorial();  // ends all tutorials for good; only for tests

    // ---- Steps
    static engine::Routine<> ShowNPC(std::string message);  // the guide says a text; a tap goes on
    // Puts the spotlight on a control until the player clicks it, or can't click it any more. `onWorldMap`
    // first moves the map until the control is visible. `anchor` is the side of the control on which the hand
    // is. A hand size of 0 is the usual size.
    static engine::Routine<> ShowNode(Node node, bool onWorldMap);
    static engine::Routine<> ShowNode(Node node, AnchorPresets anchor, float handWidth, float handHeight,
                                      bool onWorldMap);
    // Tells analytics that the player has done a step. `description` names the introduction.
    static engine::Routine<> TrackData(int step, std::string description);
    // Waits for the result of a tap, such as an open screen: `co_await Expect(engine::Until([] { … }))`. If
    // nothing has happened after 10 seconds, the ticket ends.
    static engine::Routine<> Expect(engine::Wait until);
    // Waits until the player comes to the screen that the next step needs: until `isThere` has been true in
    // `framesInARow` frames in a row. He may take his time, and the back key works.
    static engine::Routine<> WaitForPlayer(bool (*isThere)(), int framesInARow = 1);

    // The player can't scroll the list as long as this object exists.
    class ScrollLock {
    public:
        explicit ScrollLock(engine::Ref<engine::ScrollView> list);
        ~ScrollLock();
        ScrollLock(const ScrollLock&) = delete;
        ScrollLock& operator=(const ScrollLock&) = delete;

    private:
        engine::Ref<engine::ScrollView> list;
    };

    static inline engine::PerRun<std::string> Log;  // describes the last step that began, for error messages
    engine::Ref<QZ2TutorialViewNew> tutorialView;   // shows the spotlight
    TutorialPriority curTutorialPriority = TutorialPriority::None;  // see CurrentPriority

private:
    struct Waiting {
        Ticket ticket;
        engine::Ref<const engine::Referable> owner;
    };

    void OnLateFrame() override;
    void OnDisable() override;
    void OnNextMessage();  // the player has tapped the guide's text
    bool IsBusy() const { return static_cast<bool>(current.ticket); }  // whether a ticket runs
    void StartNext();
    engine::Routine<> RunCurrent();
    void EndCurrent();

    engine::Ref<engine::SceneObject> npc, imgIcon;  // the guide, and the sign that her text is complete
    engine::Ref<engine::Label> txtNPCMessage;

    DHeap<Waiting> heapTutorial;          // the waiting tickets
    Waiting current;                      // the running ticket; without a function when none runs
    engine::RoutineHandle currentStream;  // the routine of the running ticket
    engine::Tween typing;                 // shows the guide's text letter by letter
    bool isMessageRead = false;           // whether the player has tapped the complete text of ShowNPC
};

}  // namespace Orvale
