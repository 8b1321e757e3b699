#pragma once

#include <memory>

#include "engine/data/date_time.h"
#include "engine/math/rect.h"
#include "ui/framework/animation/animation_control.h"
#include "ui/framework/scripts/procedure.h"
#include "ui/framework/tutorial/tutorial_flow_data.h"
#include "ui/framework/view_manager.h"
#include "ui/framework/view_presenter.h"

namespace PimLibs::Tutorial {

class TutorialManager;
using NodeData::TutorialData;
using UI::Animation::IAnimationWait;

DESCRIBED_ENUM(MessagePosition, int, RightTop, LeftTop, RightBottom, LeftBottom, Custom1, Custom2, Custom3,
               Custom4, Custom5, Custom6, Num)
DESCRIBED_ENUM(ArrowPosition, int, Right, Left, Up, Down, Custom1, Custom2, Custom3, Custom4, Custom5,
               Custom6, Num)

// A step of a flow. Every kind runs the scripts "OnInit" when it begins and "OnDispose" when it is done.
class Tutorial {
public:
    Tutorial(TutorialManager& manager, TutorialData data);
    virtual ~Tutorial() = default;

    virtual std::string GetNextTutorialID() const { return tutorialData.NextTutorial; }
    virtual bool IsBlockUIEvent() const { return tutorialData.BlockUIEvent; }
    virtual bool CheckStartCondition() const { return true; }
    virtual bool EnableDelayStart() const { return true; }  // else it waits for its DelayTime by itself
    virtual void Execute();
    virtual void Update() {}
    virtual bool IsDone() const { return isDone; }
    virtual void Dispose() { RunAction("OnDispose"); }
    virtual void Abort() {}

    bool IsRun() const { return run; }
    const TutorialData& GetData() const { return tutorialData; }
    const std::string& GetID() const { return tutorialData.ID; }
    const std::string& GetName() const { return tutorialData.Name; }
    std::vector<std::string> GetListData() const { return tutorialData.GetListValue("Data"); }
    const engine::DateTime& GetStartTime() const { return startTime; }
    void SetText(std::string text) { tutorialText = std::move(text); }

    bool IsShowMessage() const { return tutorialData.GetValue("ShowMessage") == "True"; }
    std::string GetMessage() const { return tutorialData.GetValue("Message"); }  // a text's key
    MessagePosition GetMessagePosition() const;
    bool IsShowArrow() const { return tutorialData.GetValue("ShowArrow") == "True"; }
    ArrowPosition GetArrowPosition() const;

protected:
    std::shared_ptr<UI::Action::Procedure> RunAction(const std::string& name);  // none without such a script
    std::string ViewPath() const { return tutorialData.GetValue("View"); }
    UI::ViewLayerType Layer() const;
    engine::Ref<UI::View> OpenView()
        const;  // its "View", when that is in front on its "Layer" and stands still

    TutorialManager& tutorialManager;
    bool isDone = false;

private:
    TutorialData tutorialData;
    std::string tutorialText;
    engine::DateTime startTime;
    bool run = false;
};
using ITutorial = Tutorial;

// Makes the steps, and shows what they point at. What showing and hiding give back is waited for; it may be
// none.
class ITutorialFactory {
public:
    using Target = engine::Ref<engine::Box>;

    virtual std::shared_ptr<Tutorial> CreateTutorial(TutorialManager& manager, const TutorialData& data) = 0;
    virtual void OnFinishTutorial(TutorialManager&, Tutorial&) {}
    virtual const IAnimationWait* ShowBackground(const Tutorial&, const Target&) { return nullptr; }
    virtual const IAnimationWait* ShowIndicator(const Tutorial&, const Target&) { return nullptr; }
    virtual const IAnimationWait* ShowMessage(const Tutorial&, const Target&, const std::string&) {
        return nullptr;
    }
    virtual const IAnimationWait* HideBackground() { return nullptr; }
    virtual const IAnimationWait* HideIndicator() { return nullptr; }
    virtual const IAnimationWait* HideMessage() { return nullptr; }

protected:
    ~ITutorialFactory() = default;
};

// Knows the kinds below by their `Type`, and shows nothing.
class LogicTutorialFactory final : public ITutorialFactory {
public:
    std::shared_ptr<Tutorial> CreateTutorial(TutorialManager& manager, const TutorialData& data) override;
};

// ---- The kinds

// "ActionTutorialNode": until its script "Action" has ended, in whatever way.
class ActionTutorial : public Tutorial {
public:
    using Tutorial::Tutorial;
    void Execute() override;
    void Update() override { isDone = !procedure || procedure->IsOver(); }
    void Abort() override;

private:
    std::shared_ptr<UI::Action::Procedure> procedure;
};

// "WaitViewNode": until its view is open.
class WaitViewTutorial : public Tutorial {
public:
    using Tutorial::Tutorial;
    void Update() override { isDone = ViewPath().empty() || OpenView(); }
};

// Until its view closes. Like the next kind it has no `Type`: only a factory of one's own makes it.
class WaitViewEndTutorial : public Tutorial, private UI::IViewStateListenser {
public:
    WaitViewEndTutorial(TutorialManager& manager, TutorialData data);
    ~WaitViewEndTutorial() override;

private:
    void OnPopView(UI::View& view) override {
        isDone |= view.GetLayerType() == Layer() && view.GetPath() == ViewPath();
    }
    void OnPushView(UI::View&) override {}
    void OnChangeView(UI::View&) override {}
    void OnRemoveView(UI::View&) override {}

    engine::Ref<UI::ViewManager> viewManager;
};

class DoNothingTutorial : public Tutorial {
public:
    using Tutorial::Tutorial;
    void Done() { isDone = true; }
};

// "ClickButtonNode": a copy of its view's "Presenter" lies in front of all else. When that has been tapped
// and has gone, the real one is clicked.
class ClickButtonTutorial : public Tutorial {
public:
    using Presenter = UI::ViewPresenter::ViewPresenter;
    using Tutorial::Tutorial;

    bool IsBlockUIEvent() const override { return state != State::WaitView && Tutorial::IsBlockUIEvent(); }
    bool EnableDelayStart() const override { return false; }
    void Update() override;
    void Abort() override;
    void OnClick();

protected:
    enum class State {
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

    virtual std::string PresenterName() const { return GetData().GetValue("Presenter"); }
    virtual void FindPresenter(UI::View& view);
    void InitTutorialPresenter(Presenter& presenter);

    State state = State::WaitView;

private:
    void Advance();
    void WaitFor(std::initializer_list<const IAnimationWait*> waits, State next);
    void RemoveCopy();

    engine::Ref<Presenter> viewPresenter;
    engine::Ref<engine::Box> tutorialViewObject;  // the copy
    UI::Animation::MultiAnimationWait animationWait;
    State nextState = State::End;
    float delayTime = 0;
};

// "ClickCustomButtonNode": the same, but it asks for its button with the UI event "EventName" until somebody
// answers.
class ClickCustomButtonTutorial : public ClickButtonTutorial, public UI::IEventSender {
public:
    using ClickButtonTutorial::ClickButtonTutorial;
    void SetPresenterButton(Presenter& presenter);

private:
    std::string PresenterName() const override { return "Custom"; }
    void FindPresenter(UI::View& view) override;
};

}  // namespace PimLibs::Tutorial
