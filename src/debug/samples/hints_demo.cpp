// `--scene Hints`: one of each hint, introduction and flow step that the game itself never starts.
#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/physics/collider.h"
#include "game/d_system.h"
#include "tutorial/hints/simple_tutorial_node.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/framework/tutorial/tutorial_manager.h"
#include "ui/framework/ui_system.h"

namespace Orvale {

namespace Flows = PimLibs::Tutorial;
using PimLibs::UI::UISystem;

// The screen of the flow. It answers the step that asks for its button.
class HintsDemoView : public PimLibs::UI::View {
    DESCRIBED(PimLibs::UI::View)
    bool OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams&) override {
        if (type == PimLibs::UI::UIEventType::ButtonClicked) clicked += name;
        if (type == PimLibs::UI::UIEventType::Tutorial)
            static_cast<Flows::ClickCustomButtonTutorial*>(sender)->SetPresenterButton(*Second);
        return true;
    }

    engine::Ref<PimLibs::UI::ViewPresenter::ViewPresenter> Second;
    std::string clicked;
};
DESCRIBE(HintsDemoView, Second, clicked)

class HintsDemo : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override {
        ConfigManager::instance()->configTutorial.NewTable().LoadFromAssetPath("Prefab/Demo/Hints/Rows");
        DSystem::instance()->SetLanguage();
        StartRoutine(ShowAll());
    }

    engine::Routine<> ShowAll() {
        for (const auto& hint : hints) {
            co_await engine::NextFrame();
            if (const auto node = hint.As<TutorialNode>()) node->InitNode();
            hint->ShowMe();
            while (hint) co_await engine::NextFrame();
        }
        control->Object().Parent()->SetActive(false);
        aboutThing->Init(*thing, thing->Get<SimpleTutorialNode>()->_tutorial);
        while (*SimpleTutorialNode::isShow) co_await engine::NextFrame();
        control->Object().Parent()->SetActive(true);
        aboutControl->Init(*control, control->Get<SimpleTutorialNode>()->_tutorial);
        while (*SimpleTutorialNode::isShow) co_await engine::NextFrame();
        flows->InitTutorialFactory();
        flows->StartTutorial(0, "");
    }

    std::vector<engine::Ref<HintNode>> hints;
    engine::Ref<SimpleTutorialNodeOB> aboutThing;
    engine::Ref<SimpleTutorialNodeOBUI> aboutControl;
    engine::Ref<engine::BoxCollider> thing;
    engine::Ref<engine::Box> control;
    engine::Ref<Flows::MultiFlowTutorial> flows;
};
DESCRIBE(HintsDemo, hints, aboutThing, aboutControl, thing, control, flows)

}  // namespace Orvale
