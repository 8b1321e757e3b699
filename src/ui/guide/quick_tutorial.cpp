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

constexpr auto kSkipKey = "skip_tutorial";
constexpr float kStepDelay = 0.2f, kBlockAfterTap = 0.35f, kPanSeconds = 0.5f;  // seconds
constexpr float kLongestExpectation = 10;                                       // real seconds
constexpr engine::Vec2 kKeptFromMapEdge{300, 200};
constexpr int kLettersPerSecond = 60;

engine::PerRun<engine::Ref<QuickTutorial>> theGuide;
engine::PerRun<bool> waitsForPlayer;

struct NeverCame : engine::Error {
    NeverCame() : engine::Error("the tutorial has waited too long for its next step") {}
};

void BlockAfterTap() { GuiManager::instance()->BlockRaycast->Block(kBlockAfterTap); }

// Icons at the screen's edges don't move with the map.
void PanMapTo(const engine::SceneObject& target) {
    const auto& map = ControlMapView::instance();
    if (!map || !target.IsBelow(map->root->Object())) return;
    const engine::SceneObject& frame = *map->root->Object().Parent();
    const engine::Rect view = frame.Get<engine::Box>()->Area();
    const engine::Vec2 at = frame.ToLocal(target.Position()).XY() - view.Centre();
    const engine::Vec2 limit = view.Size() / 2 - kKeptFromMapEdge;
    const engine::Vec2 inside{std::clamp(at.x, -limit.x, limit.x), std::clamp(at.y, -limit.y, limit.y)};
    if (inside == at) return;
    engine::Tween::KillAllOf(*map->root);
    map->root->SlideTo(map->root->Offset() + inside - at, kPanSeconds);
}

void PanMapBack() {
    const auto& map = ControlMapView::instance();
    if (!map || map->root->Offset() == engine::Vec2{}) return;
    engine::Tween::KillAllOf(*map->root);
    map->root->SlideTo({}, kPanSeconds);
}

// Hears of taps on a node and on its button for as long as it lives.
class NodeListener {
public:
    explicit NodeListener(const QuickTutorial::Node& node)
        : node(node), button(node->Object().GetAbove<engine::Button>()) {
        const auto hear = [heard = isTapped] {
            *heard = true;
            BlockAfterTap();
        };
        nodeToken = node->onClick.Add(hear);
        if (button) buttonToken = button->clicked.Add(hear);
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
    int nodeToken = 0, buttonToken = 0;
    QZ2TutorialNode::Watch watch{node};
};

// Tells when something has opened over a control, such as a message box.
class CoverWatch {
public:
    explicit CoverWatch(const QZ2TutorialNode& node) {
        const auto button = node.Object().GetAbove<engine::Button>();
        control = button ? &button->Object() : &node.Object();
    }
    bool IsCovered() {
        constexpr float kMoment = kPanSeconds + 0.1f;  // the map may still be on its way
        coveredFor = HasOtherInFront() ? coveredFor + engine::Time::UnscaledDelta() : 0;
        return coveredFor > kMoment;
    }

private:
    bool HasOtherInFront() const {
        const auto box = control ? control->Get<engine::Box>() : nullptr;
        const auto front = box ? engine::Canvas::WidgetAt(box->AreaOnScreen().Centre()) : nullptr;
        return front && !front->Object().IsBelow(*control) && !control->IsBelow(front->Object());
    }

    engine::Ref<engine::SceneObject> control;
    float coveredFor = 0;
};

}  // namespace

const engine::Ref<QuickTutorial>& QuickTutorial::Instance() {
    if (*theGuide) return *theGuide;
    const auto object = engine::Template::Named("Prefab/UI/Tutorial/QuickTutorial")->Clone();
    object->Persist();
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
    guide.heapTutorial.Add({std::move(ticket), owner ? owner : &guide}, static_cast<int>(priority));
}

void QuickTutorial::OnLateFrame() {
    const bool isInMainTutorial = QZ2TutorialController::IsRunning();
    if ((IsLeading() || isInMainTutorial) && engine::Input::BackPressed() &&
        DSystem::instance()->simulateBackKey)
        BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
    if (!HasTickets()) return;
    const bool isBetweenBattles = DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP;
    if (IsBusy() && (!currentStream.IsRunning() || !current.owner || !isBetweenBattles)) EndCurrent();
    if (!IsBusy() && HasTickets() && isBetweenBattles && !isInMainTutorial && !SkipTutorial()) StartNext();
}

void QuickTutorial::StartNext() {
    int priority = 0;
    Waiting next = heapTutorial.Pop(priority);
    if (!next.owner) return;
    current = std::move(next);
    curTutorialPriority = static_cast<TutorialPriority>(priority);
    engine::log::Info(engine::Format("--> tutorial: start tutorial {0}", curTutorialPriority));
    currentStream = StartRoutine(RunCurrent());
}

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
    if (!HasTickets()) PanMapBack();
}

void QuickTutorial::OnDisable() {
    if (IsBusy()) EndCurrent();
}

void QuickTutorial::Hide() {
    typing.Kill();
    if (tutorialView && tutorialView->IsShowing()) tutorialView->HideNode();
    npc->SetActive(false);
}

void QuickTutorial::OnButtonSkipTutorial() {
    heapTutorial = {};
    EndCurrent();
    if (QZ2TutorialController::IsRunning()) QZ2TutorialController::StopTutorial();
    if (const auto& result = ControlResult::Instance; result && result->IsActive()) result->OnCloseClick();
    SetSkipTutorial(true);
}

// ---- Steps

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

void QuickTutorial::OnNextMessage() {
    if (typing.IsRunning()) return typing.Complete();
    if (!std::exchange(isMessageRead, true)) BlockAfterTap();
}

Routine<> QuickTutorial::ShowNode(Node node, bool onWorldMap) {
    return ShowNode(std::move(node), AnchorPresets::TopCenter, 0, 0, onWorldMap);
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
    for (CoverWatch cover(*node); !listener.IsOver(); co_await engine::NextFrame()) {
        // The spotlight would keep him from what he has to leave first.
        const bool isCovered = *waitsForPlayer = cover.IsCovered();
        if (isCovered != guide.tutorialView->IsShowing()) continue;
        if (isCovered)
            guide.tutorialView->HideNode();
        else
            guide.tutorialView->ShowNode(node, {.anchor = anchor, .hand = {handWidth, handHeight}});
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
    for (int frames = 0; frames < framesInARow; frames = isThere() ? frames + 1 : 0)
        co_await engine::NextFrame();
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
