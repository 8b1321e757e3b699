/*
 * Guides the player to one button by laying a copy of it on a tutorial layer and clicking the real
 * one after the copy was clicked. Each Update first checks that the view and button are still
 * there, then lets Advance handle the current state: wait for the view and delay, copy the button,
 * show the hints, wait for the click, hide all, and click. WaitFor puts WaitAnimation between two
 * states and keeps the next in nextState. Touches are blocked from the copying on, except while
 * the click is awaited; Abort goes back to the first state.
 */
#include "unused/ui/framework/tutorial/steps/click_button_tutorial.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/ui/widgets.h"
#include "ui/framework/localization/localization_system.h"
#include "ui/framework/presenters/button_presenter.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"
#include "unused/ui/framework/tutorial/tutorial_manager.h"

namespace PimLibs::Tutorial {

using UI::UISystem;

namespace {
constexpr int kLayerOfCopies = 1;  // between the dimming and the message
}

ClickButtonTutorial::ClickButtonTutorial(TutorialManager& manager, const TutorialData& data)
    : Tutorial(manager, data),
      viewPresenterName(data.GetValue("Presenter")),
      tutorialFactory(manager.GetTutorialFactory()) {}

void ClickButtonTutorial::BlockAllTouches(bool block) { UISystem::GetViewManager()->BlockEvent(block); }

void ClickButtonTutorial::Update() {
    // With no view or button named there is nothing to show, so the step is done.
    if (viewPath.empty() || viewPresenterName.empty()) return void(isDone = true);
    // While an animation plays, the state after it counts. If the button vanishes on the way to
    // WaitClick, the step is still aborted. The comparisons below depend on the order of the State
    // values.
    const State aim = state == State::WaitAnimation ? nextState : state;
    const bool isBeforeClick = aim > State::WaitView && aim <= State::WaitClick;
    // viewPresenter is set in InitViewPresenter, so it can be missed only in later states.
    const bool hasLostButton =
        aim > State::InitViewPresenter && (!viewPresenter || !viewPresenter->Object().IsActive());
    if (isBeforeClick && (!OpenView() || hasLostButton)) Abort();
    // After an Abort the state is WaitView, so this same call already looks for the view again.
    Advance();
}

void ClickButtonTutorial::Advance() {
    switch (state) {
        case State::WaitView:
            delayTime = GetData().DelayTime;
            if (OpenView()) state = delayTime != 0 ? State::WaitDelayTime : State::InitViewPresenter;
            return;
        case State::WaitDelayTime:
            // Unscaled time lets the delay run on while the game is slowed or paused.
            if ((delayTime -= engine::Time::UnscaledDelta()) < 0) state = State::InitViewPresenter;
            return;
        case State::InitViewPresenter:
            // The view is there: Update would have gone back to WaitView without it.
            return FindPresenter(*OpenView());
        case State::ShowBackground:
            return ShowBackground();
        case State::ShowIndicator:
            return ShowIndicator();
        case State::WaitClick:
            return BlockAllTouches(false);
        case State::HideIndicator:
            return HideIndicator();
        case State::HideBackground:
            return WaitFor({tutorialFactory.HideBackground()}, State::HideFakeButton);
        case State::HideFakeButton:
            RemoveCopy();
            state = State::ButtonClick;
            return;
        case State::ButtonClick:
            // Moves on before the click is raised, so that whatever the handler does to this step
            // is not overwritten afterwards.
            state = State::End;
            if (const auto button = viewPresenter.As<UI::ViewPresenter::Button>())
                button->InvokeEngineEvent();
            return;
        case State::WaitAnimation:
            if (!animationWait.IsPlaying()) state = nextState;
            return;
        case State::End:
            BlockAllTouches(false);
            isDone = true;
    }
}

void ClickButtonTutorial::ShowBackground() {
    const IAnimationWait* opening = tutorialFactory.ShowBackground(*this, tutorialViewObject);
    // With no opening to wait for, as with DefaultTutorialFactory, the indicator follows in the
    // same update.
    opening ? WaitFor({opening}, State::ShowIndicator) : ShowIndicator();
}

void ClickButtonTutorial::ShowIndicator() {
    const std::string text = LocalizationSystem::Instance().GetText(GetMessage());
    const IAnimationWait* indicator = tutorialFactory.ShowIndicator(*this, tutorialViewObject);
    const IAnimationWait* words = tutorialFactory.ShowMessage(*this, tutorialViewObject, text,
                                                              GetMessagePosition(), GetArrowPosition());
    WaitFor({indicator, words}, State::WaitClick);
}

// The message goes before the background, the indicator along with it.
void ClickButtonTutorial::HideIndicator() {
    const IAnimationWait* indicator = tutorialFactory.HideIndicator();
    // While the message is still closing, the background is left to its own state, so it is hidden
    // once on either way.
    if (const IAnimationWait* words = tutorialFactory.HideMessage(); words && words->IsPlaying())
        return WaitFor({words}, State::HideBackground);
    const IAnimationWait* background = tutorialFactory.HideBackground();
    // Only one of the two is watched. The background's wait from DefaultTutorialFactory still
    // holds the indicator's animation, so neither is cut short there.
    WaitFor({background ? background : indicator}, State::HideFakeButton);
}

void ClickButtonTutorial::WaitFor(std::initializer_list<const IAnimationWait*> waits, State next) {
    animationWait.Clear();
    for (const IAnimationWait* wait : waits) animationWait.Add(wait);
    nextState = next;
    // If nothing plays, WaitAnimation is skipped.
    state = animationWait.IsPlaying() ? State::WaitAnimation : next;
}

// Without a match the state stays as it is, and the next update searches again.
void ClickButtonTutorial::FindPresenter(UI::View& view) {
    for (const auto& presenter : view.Object().GetAllBelow<Presenter>())
        if (presenter->Name() == viewPresenterName) return InitTutorialPresenter(*presenter);
    engine::log::Info("Tutorial Warning: " + viewPresenterName + " is invisible");
}

void ClickButtonTutorial::InitTutorialPresenter(Presenter& presenter) {
    viewPresenter = &presenter;
    const auto copy = engine::SceneObject::Clone(
        presenter.Object(), UISystem::GetViewManager()->GetTutorialLayer(kLayerOfCopies).Object.Get());
    copy->Get<Presenter>()->originalTransform = presenter.Get<engine::Box>();
    tutorialViewObject = copy->GetOrAdd<engine::Box>();
    UI::UIUtilities::LayOver(*presenter.Get<engine::Box>(), *tutorialViewObject);
    if (const auto button = copy->Get<engine::Button>()) {
        // A click on the copy must reach only OnClick; the real button's action waits for the
        // ButtonClick state.
        button->clicked.Clear();
        button->SetClick([this] { OnClick(); });
        // The original takes no clicks until RemoveCopy turns it on again.
        presenter.Get<engine::Button>()->SetInteractable(false);
    }
    BlockAllTouches(true);
    state = State::ShowBackground;
}

void ClickButtonTutorial::OnClick() {
    // Drops clicks that come while the hints are still opening, and a second click after the
    // first.
    if (state != State::WaitClick) return;
    state = State::HideIndicator;
    BlockAllTouches(true);
}

void ClickButtonTutorial::RemoveCopy() {
    if (!tutorialViewObject) return;
    // Switched off first, so that the copy is out of sight even if its destruction comes later.
    tutorialViewObject->Object().SetActive(false);
    std::exchange(tutorialViewObject, nullptr)->Object().Destroy();
    // The original may have gone with its view, so it is tested before it is turned on again.
    if (const auto button = viewPresenter ? viewPresenter->Get<engine::Button>() : nullptr)
        button->SetInteractable(true);
}

// The flow may be moved on before the click has come.
void ClickButtonTutorial::Dispose() {
    // A step that is cut off still has its copy, hints and touch block to clear away.
    if (!isDone) Abort();
    Tutorial::Dispose();
}

// All is as it was before its view came.
void ClickButtonTutorial::Abort() {
    // Before InitViewPresenter nothing is copied or blocked, so setting the state back is enough.
    if (std::exchange(state, State::WaitView) < State::InitViewPresenter) return;
    BlockAllTouches(false);
    // Once the copy has been removed, the hints are hidden too.
    if (!tutorialViewObject) return;
    tutorialFactory.HideIndicator();
    tutorialFactory.HideMessage();
    tutorialFactory.HideBackground();
    RemoveCopy();
}

}  // namespace PimLibs::Tutorial
