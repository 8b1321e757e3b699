/*
 * Describes a step that goes from state to state, from the wait for its view up to the click on
 * the real button. `state` holds the current one, and subclasses share it:
 * ClickCustomButtonTutorial takes a button only in InitViewPresenter. A subclass that gets its
 * button in another way overrides FindPresenter and passes the button to InitTutorialPresenter.
 */
#pragma once

#include "ui/framework/presenters/view_presenter.h"
#include "unused/ui/framework/tutorial/logic_tutorial_factory.h"

namespace PimLibs::Tutorial {

// "ClickButtonNode": a copy of its view's "Presenter" lies in front of all else. When that has been tapped
// and has gone, the real one is clicked.
class ClickButtonTutorial : public Tutorial {
public:
    using Presenter = UI::ViewPresenter::ViewPresenter;
    ClickButtonTutorial(TutorialManager& manager, const TutorialData& data);

    // Until the view is there, UI events stay free even with BlockUIEvent set; from then on the
    // step's data decides.
    bool IsBlockUIEvent() const override { return state != State::WaitView && Tutorial::IsBlockUIEvent(); }
    // TutorialManager loads DelayTime only for steps that say true here.
    bool EnableDelayStart() const override { return false; }
    void Update() override;
    void Dispose() override;
    void Abort() override;
    void OnClick();

protected:
    enum class ClickTutorialState {
        WaitView,
        WaitDelayTime,
        InitViewPresenter,
        ShowBackground,
        ShowIndicator,
        WaitClick,
        HideIndicator,
        HideBackground,
        HideFakeButton,
        ButtonClick,
        WaitAnimation,
        End
    };

    using State = ClickTutorialState;

    static void BlockAllTouches(bool block);
    virtual void FindPresenter(UI::View& view);
    virtual void InitTutorialPresenter(Presenter& presenter);

    std::string viewPresenterName;
    State state = State::WaitView;

private:
    void Advance();
    void ShowBackground();
    void ShowIndicator();
    void HideIndicator();
    void WaitFor(std::initializer_list<const IAnimationWait*> waits, State next);
    void RemoveCopy();

    ITutorialFactory& tutorialFactory;
    engine::Ref<Presenter> viewPresenter;
    engine::Ref<engine::Box> tutorialViewObject;  // the copy
    UI::Animation::MultiAnimationWait animationWait;
    State nextState = State::End;
    float delayTime = 0;
};

}  // namespace PimLibs::Tutorial
