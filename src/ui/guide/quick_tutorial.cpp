#include "ui/guide/quick_tutorial.h"

#include <algorithm>
#include <memory>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/scene/template.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/shared_text.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/parts/bubble_message.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/result/control_result.h"
#include "ui/tween_util.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(QuickTutorial, npc, txtNPCMessage, imgIcon, OnNextMessage, IsBusy, HasTickets)

namespace {

constexpr auto kSkipKey = "skip_tutorial";  // a saved value: 1 if no introduction may start
constexpr float kStepDelay = 0.2f;          // real seconds before a step shows anything
constexpr float kBlockAfterTap = 0.35f;     // real seconds without touches
constexpr float kPanSeconds = 0.5f;         // the length of a move of the map
constexpr float kLongestExpectation = 10;   // real seconds that Expect waits
constexpr int kLettersPerSecond = 60;
// After a move of the map, an icon is at least this far from the left and right edges, and from the upper and
// lower edges. The unit is that of the canvas.
constexpr engine::Vec2 kKeptFromMapEdge{300, 200};

engine::PerRun<engine::Ref<QuickTutorial>> theGuide;
// Whether the running introduction is interrupted until the player has closed a window or is back on the map.
engine::PerRun<bool> waitsForPlayer;

// Expect throws this error when the expected result doesn't come in time.
struct NeverCame : engine::Error {
    NeverCame() : engine::Error("the tutorial has waited too long for its next step") {}
};

// Blocks all touches for a moment, so that a double tap doesn't also hit whatever the first tap opens.
void BlockAfterTap() { GuiManager::instance()->BlockRaycast->Block(kBlockAfterTap); }

// Moves the map until the target is well inside the view. Icons at the edges of the screen don't lie on the
// map, so the map stays where it is for them.
void PanMapTo(const engine::SceneObject& target) {
    const auto& map = ControlMapView::instance();
    if (!map || !target.IsBelow(map->root->Object())) return;
    const engine::SceneObject& frame = *map->root->Object().Parent();
    const engine::Rect view = frame.Get<engine::Box>()->Area();
    const engine::Vec2 fromCentre = frame.ToLocal(target.Position()).XY() - view.Centre();
    const engine::Vec2 limit = view.Size() / 2 - kKeptFromMapEdge;
    const engine::Vec2 wanted{std::clamp(fromCentre.x, -limit.x, limit.x),
                              std::clamp(fromCentre.y, -limit.y, limit.y)};
    if (wanted == fromCentre) return;
    engine::Tween::KillAllOf(*map->root);
    map->root->SlideTo(map->root->Offset() + wanted - fromCentre, kPanSeconds);
}

// Moves the map back to its usual place.
void PanMapBack() {
    const auto& map = ControlMapView::instance();
    if (!map || map->root->Offset() == engine::Vec2{}) return;
    engine::Tween::KillAllOf(*map->root);
    map->root->SlideTo({}, kPanSeconds);
}

// Finds out when ShowNode can end: when the player has tapped the node or the button around it, or when he
// can't tap them any more.
class NodeListener {
public:
    explicit NodeListener(const QuickTutorial::Node& node)
        : node(node), button(node->Object().GetAbove<engine::Button>()) {
        const auto onTap = [isTapped = isTapped] {
            *isTapped = true;
            BlockAfterTap();
        };
        nodeToken = node->onClick.Add(onTap);
        if (button) buttonToken = button->clicked.Add(onTap);
    }
    ~NodeListener() {
        if (node) node->onClick.Remove(nodeToken);
        if (button) button->clicked.Remove(buttonToken);
    }
    NodeListener(const NodeListener&) = delete;

    bool IsOver() { return *isTapped || watch.IsLost(); }

private:
    QuickTutorial::Node node;
    engine::Ref<engine::Button> button;
    std::shared_ptr<bool> isTapped = std::make_shared<bool>(false);
    int nodeToken = 0, buttonToken = 0;  // needed to remove the callbacks
    QZ2TutorialNode::Watch watch{node};
};

// Asked in each frame whether something lies over a control, such as a message box.
class CoverWatch {
public:
    explicit CoverWatch(const QZ2TutorialNode& node) {
        const auto button = node.Object().GetAbove<engine::Button>();
        control = button ? &button->Object() : &node.Object();
    }
    bool IsCovered() {
        // While PanMapTo moves the map, an icon can pass below another widget. This doesn't count.
        constexpr float kShortestCover = kPanSeconds + 0.1f;  // real seconds
        coveredFor = HasOtherInFront() ? coveredFor + engine::Time::UnscaledDelta() : 0;
        return coveredFor > kShortestCover;
    }

private:
    // Parts of the control, and objects that contain it, don't cover it.
    bool HasOtherInFront() const {
        const auto box = control ? control->Get<engine::Box>() : nullptr;
        const auto front = box ? engine::Canvas::WidgetAt(box->AreaOnScreen().Centre()) : nullptr;
        return front && !front->Object().IsBelow(*control) && !control->IsBelow(front->Object());
    }

    engine::Ref<engine::SceneObject> control;
    float coveredFor = 0;  // real seconds
};

}  // namespace

const engine::Ref<QuickTutorial>& QuickTutorial::Instance() {
    if (*theGuide) return *theGuide;
    const auto object = engine::Template::Named("Prefab/UI/Tutorial/QuickTutorial")->Clone();
    object->Persist();  // the guide stays when the scene changes
    *theGuide = object->Get<QuickTutorial>();
    (*theGuide)->tutorialView = QZ2TutorialViewNew::Make("QuickTutorial-TutorialViewNew");
    (*theGuide)->npc->SetActive(false);
    return *theGuide;
}

bool QuickTutorial::IsPlaying() { return *theGuide && (*theGuide)->IsBusy(); }
bool QuickTutorial::IsLeading() { return IsPlaying() && !*waitsForPlayer; }
bool QuickTutorial::IsGuideShown() { return *theGuide && (*theGuide)->npc->IsActive(); }

TutorialPriority QuickTutorial::CurrentPriority() {
    return *theGuide ? (*theGuide)->curTutorialPriority : TutorialPriority::None;
}

// Plays nothing: returns whether a screen may show its hint `hand` now.
bool QuickTutorial::CheckPlayExtraTutorial(const engine::SceneObject& hand) {
    return !hand.IsActiveSelf() &&
           DSystem::instance()->userData->HighestMissionWonId() < ExtraTutorialLimit &&
           !QZ2TutorialController::IsRunning() && !IsPlaying();
}

bool QuickTutorial::SkipTutorial() { return engine::SettingsStore::GetInt(kSkipKey) == 1; }
void QuickTutorial::SetSkipTutorial(bool skip) { engine::SettingsStore::SetInt(kSkipKey, skip); }

// ---- The queue

void QuickTutorial::Push(Ticket ticket, TutorialPriority priority, const engine::Referable* owner) {
    QuickTutorial& guide = *Instance();
    // The guide owns tickets without an owner.
    guide.heapTutorial.Add({std::move(ticket), owner ? owner : &guide}, static_cast<int>(priority));
}

void QuickTutorial::OnLateFrame() {
    const bool isInMainTutorial = QZ2TutorialController::IsRunning();
    // While a tutorial leads the player, the back key only shows a notice. `simulateBackKey` means that
    // Escape counts as the back key.
    const bool isBackKeyIgnored = IsLeading() || isInMainTutorial;
    if (isBackKeyIgnored && engine::Input::BackPressed() && DSystem::instance()->simulateBackKey)
        BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
    if (!HasTickets()) return;
    const bool isBetweenBattles = DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP;
    const bool hasToEnd = !currentStream.IsRunning() || !current.owner || !isBetweenBattles;
    if (IsBusy() && hasToEnd) EndCurrent();
    const bool mayStart = isBetweenBattles && !isInMainTutorial;
    if (!IsBusy() && HasTickets() && mayStart && !SkipTutorial()) StartNext();
}

void QuickTutorial::StartNext() {
    int priority = 0;  // set by Pop
    Waiting next = heapTutorial.Pop(priority);
    const bool isOwnerGone = !next.owner;
    if (isOwnerGone) return;  // the ticket is dropped, and the next frame takes the next one
    current = std::move(next);
    curTutorialPriority = static_cast<TutorialPriority>(priority);
    engine::log::Info(engine::Format("--> tutorial: start tutorial {0}", curTutorialPriority));
    currentStream = StartRoutine(RunCurrent());
}

// An introduction that fails only ends itself. The log then also names its last step (`Log`).
Routine<> QuickTutorial::RunCurrent() {
    try {
        co_await current.ticket();
        engine::log::Info(engine::Format("--> tutorial: complete tutorial {0}", curTutorialPriority));
    } catch (const NeverCame& error) {
        engine::log::Warning(
            engine::Format("--> tutorial: {0}: {1}: {2}", curTutorialPriority, *Log, error.what()));
    } catch (const std::exception& error) {
        engine::log::Error(
            engine::Format("--> tutorial: {0}: {1}: {2}", curTutorialPriority, *Log, error.what()));
    }
}

void QuickTutorial::EndCurrent() {
    currentStream.Stop();
    current = {};
    *waitsForPlayer = false;
    curTutorialPriority = TutorialPriority::None;
    Hide();
    if (!HasTickets()) PanMapBack();  // after the last ticket
}

void QuickTutorial::OnDisable() {
    if (IsBusy()) EndCurrent();
}

void QuickTutorial::Hide() {
    typing.Kill();
    if (tutorialView && tutorialView->IsShowing()) tutorialView->HideNode();
    npc->SetActive(false);
}

// Only tests call this. It drops all introductions for good, ends the main tutorial and closes the result of
// a battle.
void QuickTutorial::OnButtonSkipTutorial() {
    heapTutorial = {};
    EndCurrent();
    if (QZ2TutorialController::IsRunning()) QZ2TutorialController::StopTutorial();
    if (const auto& result = ControlResult::Instance; result && result->IsActive()) result->OnCloseClick();
    SetSkipTutorial(true);
}

// ---- Steps

// The guide's text appears letter by letter. `imgIcon` shows that the text is complete.
Routine<> QuickTutorial::ShowNPC(std::string message) {
    QuickTutorial* const guide = Instance().Get();
    *Log = message;
    co_await engine::RealSeconds(kStepDelay);
    guide->isMessageRead = false;
    guide->npc->SetActive(true);
    guide->imgIcon->SetActive(false);
    guide->typing = TweenUtil::TweenText(*guide->txtNPCMessage, message, kLettersPerSecond);
    guide->typing.Ease(engine::Ease::Linear).Unscaled().OnEnd([guide] { guide->imgIcon->SetActive(true); });
    co_await engine::Until([guide] { return guide->isMessageRead; });
}

// The first tap completes the text, the second one goes on to the next step.
void QuickTutorial::OnNextMessage() {
    if (typing.IsRunning()) return typing.Complete();
    if (!std::exchange(isMessageRead, true)) BlockAfterTap();
}

Routine<> QuickTutorial::ShowNode(Node node, bool onWorldMap) {
    constexpr float kUsualHandSize = 0;
    return ShowNode(std::move(node), AnchorPresets::TopCenter, kUsualHandSize, kUsualHandSize, onWorldMap);
}

Routine<> QuickTutorial::ShowNode(Node node, AnchorPresets anchor, float handWidth, float handHeight,
                                  bool onWorldMap) {
    if (!node) co_return;
    QuickTutorial& guide = *Instance();
    *Log = node->Name();
    GuiManager::instance()->BlockRaycast->Block(kStepDelay);
    NodeListener listener(node);
    co_await engine::RealSeconds(kStepDelay);
    guide.npc->SetActive(false);
    if (listener.IsOver()) co_return;
    if (onWorldMap) PanMapTo(node->Object());
    CoverWatch cover(*node);
    while (!listener.IsOver()) {
        // The spotlight blocks all touches outside of the control. If it stayed while a window lies over the
        // control, the player could never close this window.
        const bool isCovered = cover.IsCovered();
        *waitsForPlayer = isCovered;
        const bool isSpotlightOn = guide.tutorialView->IsShowing();
        if (isCovered && isSpotlightOn)
            guide.tutorialView->HideNode();
        else if (!isCovered && !isSpotlightOn)
            guide.tutorialView->ShowNode(node, {.anchor = anchor, .hand = {handWidth, handHeight}});
        co_await engine::NextFrame();
    }
    *waitsForPlayer = false;
    guide.tutorialView->HideNode();
}

Routine<> QuickTutorial::TrackData(int step, std::string description) {
    *Log = engine::Format("Track data {0} step {1}", description, step);
    co_await engine::NextFrame();
    AppsflyerEventTracking::TrackEventFinishQuickTutorial(description, step);
}

Routine<> QuickTutorial::Expect(engine::Wait until) {
    for (float waited = 0; !until.Holds(); waited += engine::Time::UnscaledDelta()) {
        if (waited > kLongestExpectation) throw NeverCame();
        co_await engine::NextFrame();
    }
}

Routine<> QuickTutorial::WaitForPlayer(bool (*isThere)(), int framesInARow) {
    *waitsForPlayer = true;
    int frames = 0;  // for which `isThere` has been true without a break
    while (frames < framesInARow) {
        co_await engine::NextFrame();
        frames = isThere() ? frames + 1 : 0;
    }
    *waitsForPlayer = false;
}

QuickTutorial::ScrollLock::ScrollLock(engine::Ref<engine::ScrollView> list) : list(list) {
    if (!list) return;
    list->Stop();
    list->SetInteractable(false);
}

QuickTutorial::ScrollLock::~ScrollLock() {
    if (list) list->SetInteractable(true);
}

}  // namespace Orvale
