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

// The guide who introduces each feature once. An introduction, a ticket, is a routine that awaits the steps
// below. They run one at a time, the highest priority first, and not during the main tutorial. However one
// ends, the screen is free again and the next can begin. docs/introductions.md has an example.
class QuickTutorial : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Ticket = std::function<engine::Routine<>()>;  // makes the steps when its turn comes
    using Node = engine::Ref<QZ2TutorialNode>;
    using AnchorPresets = RectTransformExtensions::AnchorPresets;
    static constexpr int ExtraTutorialLimit = 50;

    static const engine::Ref<QuickTutorial>& Instance();  // made by its first use

    // It is dropped when its owner is destroyed, and when the player leaves for a battle while it runs.
    static void Push(Ticket ticket, TutorialPriority priority, const engine::Referable* owner = nullptr);
    static bool IsPlaying();
    static bool IsLeading();  // it plays, and does not just wait for the player to come back to the map
    static TutorialPriority CurrentPriority();
    static bool IsGuideShown();
    static bool CheckPlayExtraTutorial(const engine::SceneObject& hand);  // may this hint come up now?
    static bool SkipTutorial();
    static void SetSkipTutorial(bool skip);
    bool HasTickets() const { return IsBusy() || heapTutorial.Count() > 0; }
    void Hide();
    void OnButtonSkipTutorial();

    // ---- Steps
    static engine::Routine<> ShowNPC(std::string message);
    // Until the node or its button is clicked, or can't be any more.
    static engine::Routine<> ShowNode(Node node, bool onWorldMap);
    static engine::Routine<> ShowNode(Node node, AnchorPresets anchor, float handWidth, float handHeight,
                                      bool onWorldMap);
    static engine::Routine<> TrackData(int step, std::string description);
    // For what a tap should bring: `co_await Expect(engine::Until([] { … }))`. Ends the ticket when it does
    // not come.
    static engine::Routine<> Expect(engine::Wait until);
    // For as long as it takes. Meanwhile the back key works.
    static engine::Routine<> WaitForPlayer(bool (*isThere)(), int framesInARow = 1);

    // A list can't be dragged while a ticket holds one of these.
    class ScrollLock {
    public:
        explicit ScrollLock(engine::Ref<engine::ScrollView> list);
        ~ScrollLock();
        ScrollLock(const ScrollLock&) = delete;
        ScrollLock& operator=(const ScrollLock&) = delete;

    private:
        engine::Ref<engine::ScrollView> list;
    };

    static inline engine::PerRun<std::string> Log;  // the last step begun, for errors
    engine::Ref<QZ2TutorialViewNew> tutorialView;
    TutorialPriority curTutorialPriority = TutorialPriority::None;

private:
    struct Waiting {
        Ticket ticket;
        engine::Ref<const engine::Referable> owner;
    };

    void OnLateFrame() override;
    void OnDisable() override;
    void OnNextMessage();
    bool IsBusy() const { return static_cast<bool>(current.ticket); }
    void StartNext();
    engine::Routine<> RunCurrent();
    void EndCurrent();

    engine::Ref<engine::SceneObject> npc, imgIcon;
    engine::Ref<engine::Label> txtNPCMessage;

    DHeap<Waiting> heapTutorial;
    Waiting current;
    engine::RoutineHandle currentStream;
    engine::Tween typing;
    bool isMessageRead = false;
};

}  // namespace Orvale
