/*
 * Implements the kinds of tutorial steps and the factory that chooses one by the type in its data.
 * TutorialManager calls Execute once and then Update in each frame. The click step is a state
 * machine: it waits for its view, finds the widget, lays a copy of it over the dimmed screen,
 * waits for a click on the copy, clears up, and then triggers the real button. It blocks all
 * touches except while it waits for the click, so each way out has to release them.
 */
#include "ui/framework/tutorial/tutorial_steps.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/wall_clock.h"
#include "engine/ui/widgets.h"
#include "ui/framework/localization/localization_system.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/tutorial/tutorial_manager.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"

namespace PimLibs::Tutorial {

using UI::UISystem;

namespace {

constexpr int kLayerOfCopies = 1;  // between the dimming and the message

// Compares `name` with the text of each value up to Num. A missing or unknown name gives the value
// 0, the first entry in the tables of TutorialDialog.
template <class Position>
Position PositionNamed(std::string_view name) {
    for (int i = 0; i < engine::Index(Position::Num); ++i)
        if (engine::ToText(Position{i}) == name) return Position{i};
    return Position{};
}

void BlockAllTouches(bool block) { UISystem::GetViewManager()->BlockEvent(block); }

}  // namespace

Tutorial::Tutorial(TutorialManager& manager, TutorialData data)
    : tutorialManager(manager), tutorialData(std::move(data)), startTime(engine::WallClock::Now()) {}

void Tutorial::Execute() {
    RunAction("OnInit");
    // Tells the manager not to execute the step again in the next frame.
    run = true;
}

std::shared_ptr<UI::Action::Procedure> Tutorial::RunAction(const std::string& name) {
    const auto lines = tutorialData.GetListValue(name);
    // Null if the data has no lines under this name, so callers must check the result.
    return lines.empty() ? nullptr : UISystem::GetAction().RunAction(name, lines);
}

MessagePosition Tutorial::GetMessagePosition() const {
    return PositionNamed<MessagePosition>(tutorialData.GetValue("MessagePos"));
}
ArrowPosition Tutorial::GetArrowPosition() const {
    return PositionNamed<ArrowPosition>(tutorialData.GetValue("ArrowPos"));
}
UI::ViewLayerType Tutorial::Layer() const { return UI::GetLayerTypeByString(tutorialData.GetValue("Layer")); }

engine::Ref<UI::View> Tutorial::OpenView() const {
    const auto view = UISystem::GetViewManager()->GetCurrentView(Layer());
    // Another view on the layer counts as not open, and so does the right one while its animation
    // is unfinished. The click step thus doesn't copy a widget that is still moving in.
    if (!view || view->GetPath() != ViewPath()) return nullptr;
    const auto animation = view->GetAnimationWait();
    return !animation || animation->IsFinish() ? view : nullptr;
}

std::shared_ptr<Tutorial> LogicTutorialFactory::CreateTutorial(TutorialManager& manager,
                                                               const TutorialData& data) {
    if (data.Type == "ActionTutorialNode") return std::make_shared<ActionTutorial>(manager, data);
    if (data.Type == "WaitViewNode") return std::make_shared<WaitViewTutorial>(manager, data);
    if (data.Type == "ClickButtonNode") return std::make_shared<ClickButtonTutorial>(manager, data);
    if (data.Type == "ClickCustomButtonNode")
        return std::make_shared<ClickCustomButtonTutorial>(manager, data);
    // The manager then has no current step.
    return nullptr;
}

void ActionTutorial::Execute() {
    Tutorial::Execute();
    procedure = RunAction("Action");
}

// A script that waits would go on blocking all touches.
void ActionTutorial::Abort() {
    // Kill sets the error state, in which UpdateProcedure executes no more steps.
    if (procedure && !procedure->IsOver()) procedure->Kill();
}

WaitViewEndTutorial::WaitViewEndTutorial(TutorialManager& manager, TutorialData data)
    : Tutorial(manager, std::move(data)), viewManager(UISystem::GetViewManager()) {
    // Without a path there is no view to wait for.
    isDone = ViewPath().empty();
    viewManager->AddViewStateListener(*this);
}

WaitViewEndTutorial::~WaitViewEndTutorial() {
    // The listener is registered by reference, so it must be removed before the step goes, unless
    // the view manager went first.
    if (viewManager) viewManager->RemoveViewStateListener(*this);
}

// ---- A click

void ClickButtonTutorial::Update() {
    // Without a view or a widget to click, the step is done at once instead of blocking the flow.
    if (ViewPath().empty() || PresenterName().empty()) return void(isDone = true);
    // During an animation, the state that follows it decides. While the hole opens, for example,
    // `aim` is ShowIndicator, so the loss of the view is still noticed. The comparisons below rely
    // on the order of the values of State.
    const State aim = state == State::WaitAnimation ? nextState : state;
    const bool isBeforeClick = aim > State::WaitView && aim <= State::WaitClick;
    // `viewPresenter` is set in InitViewPresenter, so before the end of that state its absence is
    // no loss.
    const bool hasLostButton =
        aim > State::InitViewPresenter && (!viewPresenter || !viewPresenter->Object().IsActive());
    // Abort goes back to WaitView, and Advance then starts to wait for the view anew. After the
    // click this test is off, as the view may rightly close.
    if (isBeforeClick && (!OpenView() || hasLostButton)) Abort();
    Advance();
}

void ClickButtonTutorial::Advance() {
    ITutorialFactory& factory = tutorialManager.GetTutorialFactory();
    switch (state) {
        case State::WaitView:
            delayTime = GetData().DelayTime;
            // A delay of 0 skips WaitDelayTime.
            if (OpenView()) state = delayTime != 0 ? State::WaitDelayTime : State::InitViewPresenter;
            return;
        case State::WaitDelayTime:
            // A delay of 0.5 s with frames of 0.2 s leaves 0.3, 0.1 and -0.1, so the third frame
            // ends it.
            if ((delayTime -= engine::Time::UnscaledDelta()) < 0) state = State::InitViewPresenter;
            return;
        case State::InitViewPresenter:
            // OpenView can't be null here: Update has just checked it and would have gone back to
            // WaitView. If the widget isn't found, the state stays and the search is repeated in
            // the next frame.
            return FindPresenter(*OpenView());
        case State::ShowBackground:
            return WaitFor({factory.ShowBackground(*this, tutorialViewObject)}, State::ShowIndicator);
        case State::ShowIndicator: {
            const std::string message = LocalizationSystem::Instance().GetText(GetMessage());
            return WaitFor({factory.ShowIndicator(*this, tutorialViewObject),
                            factory.ShowMessage(*this, tutorialViewObject, message)},
                           State::WaitClick);
        }
        case State::WaitClick:
            // Lets the player reach the copy. OnClick blocks the touches again.
            return BlockAllTouches(false);
        case State::HideIndicator:
            return WaitFor({factory.HideIndicator(), factory.HideMessage()}, State::HideBackground);
        case State::HideBackground:
            return WaitFor({factory.HideBackground()}, State::HideFakeButton);
        case State::HideFakeButton:
            // Also makes the real button interactable again, before its event is raised in the
            // next state.
            RemoveCopy();
            state = State::ButtonClick;
            return;
        case State::ButtonClick:
            // Set before the event, because its handlers may abort this step, and a later
            // assignment would overwrite the state that Abort sets.
            state = State::End;
            if (const auto button = viewPresenter.As<UI::ViewPresenter::Button>())
                button->InvokeEngineEvent();
            return;
        case State::WaitAnimation:
            if (!animationWait.IsPlaying()) state = nextState;
            return;
        case State::End:
            // Ends the blocking that OnClick began.
            BlockAllTouches(false);
            isDone = true;
    }
}

// Goes to `next` as soon as none of the animations is playing. If none plays now, the state
// changes at once, without passing through WaitAnimation.
void ClickButtonTutorial::WaitFor(std::initializer_list<const IAnimationWait*> waits, State next) {
    animationWait.Clear();
    for (const IAnimationWait* wait : waits) animationWait.Add(wait);
    nextState = next;
    state = animationWait.IsPlaying() ? State::WaitAnimation : next;
}

void ClickButtonTutorial::FindPresenter(UI::View& view) {
    for (const auto& presenter : view.Object().GetAllBelow<Presenter>())
        if (presenter->Name() == PresenterName()) return InitTutorialPresenter(*presenter);
    engine::log::Info("Tutorial Warning: " + PresenterName() + " is invisible");
}

void ClickButtonTutorial::InitTutorialPresenter(Presenter& presenter) {
    viewPresenter = &presenter;
    // The copy is made before the original is disabled below, so it doesn't take over the disabled
    // state.
    const auto copy = engine::SceneObject::Clone(
        presenter.Object(), UISystem::GetViewManager()->GetTutorialLayer(kLayerOfCopies).Object.Get());
    copy->Get<Presenter>()->originalTransform = presenter.Get<engine::Box>();
    tutorialViewObject = copy->GetOrAdd<engine::Box>();
    UI::UIUtilities::LayOver(*presenter.Get<engine::Box>(), *tutorialViewObject);
    if (const auto button = copy->Get<engine::Button>()) {
        // A click on the copy must reach OnClick alone. The real action follows in the state
        // ButtonClick.
        button->clicked.Clear();
        button->SetClick([this] { OnClick(); });
        // The original can't be clicked until RemoveCopy enables it again.
        presenter.Get<engine::Button>()->SetInteractable(false);
    }
    // Blocked while the hole and the message appear, up to WaitClick.
    BlockAllTouches(true);
    state = State::ShowBackground;
}

void ClickButtonTutorial::OnClick() {
    // A second click finds another state and is ignored, so the hiding starts once.
    if (state != State::WaitClick) return;
    state = State::HideIndicator;
    BlockAllTouches(true);
}

void ClickButtonTutorial::RemoveCopy() {
    if (!tutorialViewObject) return;
    // Hides the copy at once, whenever the destruction takes effect.
    tutorialViewObject->Object().SetActive(false);
    std::exchange(tutorialViewObject, nullptr)->Object().Destroy();
    // The original may have gone together with its view.
    if (const auto button = viewPresenter ? viewPresenter->Get<engine::Button>() : nullptr)
        button->SetInteractable(true);
}

// All is as it was before its view came.
void ClickButtonTutorial::Abort() {
    // Before InitViewPresenter, nothing has been blocked or shown, so there is nothing to undo.
    if (std::exchange(state, State::WaitView) < State::InitViewPresenter) return;
    // This comes before the test for a copy, because ClickCustomButtonTutorial blocks the touches
    // while it has none yet.
    BlockAllTouches(false);
    if (!tutorialViewObject) return;
    ITutorialFactory& factory = tutorialManager.GetTutorialFactory();
    factory.HideIndicator();
    factory.HideMessage();
    factory.HideBackground();
    RemoveCopy();
}

void ClickCustomButtonTutorial::FindPresenter(UI::View&) {
    // Asks other code for the widget instead of searching the view. The state doesn't change here,
    // so the event is posted again in each frame until SetPresenterButton answers.
    BlockAllTouches(true);
    if (const std::string name = GetData().GetValue("EventName"); !name.empty())
        UISystem::GetEventManager().PostEvent(this, UI::UIEventType::Tutorial, name);
}

void ClickCustomButtonTutorial::SetPresenterButton(Presenter& presenter) {
    // An answer that comes too early or too late is ignored, so a repeated event can't lead to a
    // second copy.
    if (state == State::InitViewPresenter) InitTutorialPresenter(presenter);
}

}  // namespace PimLibs::Tutorial
