/*
 * Fills a step from the texts of its flow record and gives the subclasses what they share: scripts
 * run by name and a look at the step's view. Execute runs "OnInit" and Dispose runs "OnDispose";
 * in between, the manager calls Update until IsDone.
 */
#include "unused/ui/framework/tutorial/tutorial.h"

#include "engine/data/wall_clock.h"
#include "engine/text/format.h"
#include "ui/framework/animation/animation_control.h"
#include "ui/framework/scripts/action.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::Tutorial {

using UI::UISystem;

namespace {

// An empty or unknown name gives the first position, RightTop or Right.
template <class Position>
Position PositionNamed(std::string_view name) {
    for (int i = 0; i < engine::Index(Position::Num); ++i)
        if (engine::ToText(Position{i}) == name) return Position{i};
    return Position{};
}

}  // namespace

// The flags need exactly "True"; "true" leaves them off. The record is copied, so the step doesn't
// depend on the flow's vector.
Tutorial::Tutorial(TutorialManager& manager, const TutorialData& data)
    : tutorialManager(manager),
      viewPath(data.GetValue("View")),
      viewLayer(UI::GetLayerTypeByString(data.GetValue("Layer"))),
      tutorialData(data),
      showMessage(data.GetValue("ShowMessage") == "True"),
      showArrow(data.GetValue("ShowArrow") == "True"),
      message(data.GetValue("Message")),
      messagePosition(PositionNamed<MessagePosition>(data.GetValue("MessagePos"))),
      arrowPosition(PositionNamed<ArrowPosition>(data.GetValue("ArrowPos"))),
      listData(data.GetListValue("Data")),
      startTime(engine::WallClock::Now()) {}

void Tutorial::Execute() {
    RunAction("OnInit");
    run = true;
}

std::shared_ptr<UI::Action::Procedure> Tutorial::RunAction(const std::string& name) {
    const auto lines = tutorialData.GetListValue(name);
    return lines.empty() ? nullptr : UISystem::GetAction().RunAction(name, lines);
}

engine::Ref<UI::View> Tutorial::OpenView() const {
    const auto view = UISystem::GetViewManager()->GetCurrentView(viewLayer);
    if (!view || view->GetPath() != viewPath) return nullptr;
    const auto animation = view->GetAnimationWait();
    // A view with no animation wait counts as standing still.
    return !animation || animation->IsFinish() ? view : nullptr;
}

}  // namespace PimLibs::Tutorial
