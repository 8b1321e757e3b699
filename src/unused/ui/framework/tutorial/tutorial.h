#pragma once

#include <memory>

#include "engine/data/date_time.h"
#include "ui/framework/scripts/procedure.h"
#include "ui/framework/view.h"
#include "unused/ui/framework/tutorial/tutorial_flow_data.h"

namespace PimLibs::Tutorial {

class TutorialManager;
using NodeData::TutorialData;

DESCRIBED_ENUM(MessagePosition, int, RightTop, LeftTop, RightBottom, LeftBottom, Custom1, Custom2, Custom3,
               Custom4, Custom5, Custom6, Num)
DESCRIBED_ENUM(ArrowPosition, int, Right, Left, Up, Down, Custom1, Custom2, Custom3, Custom4, Custom5,
               Custom6, Num)

// A step of a flow. Every kind runs the scripts "OnInit" when it begins and "OnDispose" when it is done.
class Tutorial {
public:
    Tutorial(TutorialManager& manager, const TutorialData& data);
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
    const std::vector<std::string>& GetListData() const { return listData; }
    const engine::DateTime& GetStartTime() const { return startTime; }
    void SetText(std::string text) { tutorialText = std::move(text); }

    bool IsShowMessage() const { return showMessage; }
    const std::string& GetMessage() const { return message; }  // a text's key
    MessagePosition GetMessagePosition() const { return messagePosition; }
    bool IsShowArrow() const { return showArrow; }
    ArrowPosition GetArrowPosition() const { return arrowPosition; }

protected:
    std::shared_ptr<UI::Action::Procedure> RunAction(const std::string& name);  // none without such a script
    engine::Ref<UI::View> OpenView() const;  // its view, when that is in front on its layer and stands still

    TutorialManager& tutorialManager;
    const std::string viewPath;         // "View"
    const UI::ViewLayerType viewLayer;  // "Layer"
    bool isDone = false;

private:
    TutorialData tutorialData;
    bool showMessage, showArrow;
    std::string message;
    MessagePosition messagePosition;
    ArrowPosition arrowPosition;
    std::vector<std::string> listData;
    std::string tutorialText;
    engine::DateTime startTime;
    bool run = false;
};
using ITutorial = Tutorial;

}  // namespace PimLibs::Tutorial
