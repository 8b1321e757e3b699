// `--scene Hints`: one of each hint, introduction and flow step that the game itself never starts.
#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/core/timer.h"
#include "engine/physics/collider.h"
#include "engine/ui/gradient_border.h"
#include "game/d_system.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/framework/ui_system.h"
#include "unused/tutorial/hints/simple_tutorial_node_ob.h"
#include "unused/tutorial/hints/simple_tutorial_node_obui.h"
#include "unused/ui/framework/animation/track_animation.h"
#include "unused/ui/framework/tutorial/default_tutorial_factory.h"
#include "unused/ui/framework/tutorial/multi_flow_tutorial.h"
#include "unused/ui/framework/tutorial/steps/click_custom_button_tutorial.h"
#include "unused/ui/framework/tutorial/steps/do_nothing_tutorial.h"
#include "unused/ui/framework/tutorial/steps/wait_view_end_tutorial.h"

namespace Orvale {

namespace Motion = PimLibs::UI::Animation;
namespace Flows = PimLibs::Tutorial;
using PimLibs::UI::UISystem;

// The screen of the flow. It answers the step that asks for its button.
class HintsDemoView : public PimLibs::UI::View {
    DESCRIBED(PimLibs::UI::View)
    bool OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams&) override {
        // Clicks pile up in order in one text: "A" and then "B" leave "AB".
        if (type == PimLibs::UI::UIEventType::ButtonClicked) clicked += name;
        // The cast checks nothing, so a Tutorial event must come from a ClickCustomButtonTutorial,
        // and Second must be set.
        if (type == PimLibs::UI::UIEventType::Tutorial)
            static_cast<Flows::ClickCustomButtonTutorial*>(sender)->SetPresenterButton(*Second);
        // True for each event, those it does nothing with included.
        return true;
    }

    engine::Ref<PimLibs::UI::ViewPresenter::ViewPresenter> Second;
    std::string clicked;
};
DESCRIBE(HintsDemoView, Second, clicked)

// Makes the two steps that have no `Type`, and draws a line around each button.
class HintsDemoFactory : public Flows::DefaultTutorialFactory {
    DESCRIBED(Flows::DefaultTutorialFactory)
    std::shared_ptr<Flows::Tutorial> CreateTutorial(Flows::TutorialManager& manager,
                                                    const Flows::TutorialData& data) override {
        // Both own types are tested here, and whatever is neither goes on to the base class.
        if (data.Type == "WaitViewEnd") return std::make_shared<Flows::WaitViewEndTutorial>(manager, data);
        if (data.Type != "Rest") return DefaultTutorialFactory::CreateTutorial(manager, data);
        const auto step = std::make_shared<Flows::DoNothingTutorial>(manager, data);
        // This step is ended from outside: the timer calls Done after half a second of real time,
        // which the time scale does not stretch. The lambda's shared pointer keeps the step alive
        // until then.
        engine::Timer::AfterReal(
            0.5f, [step] { step->Done(); }, this);
        return step;
    }

    const Flows::IAnimationWait* ShowIndicator(const Flows::Tutorial&, const Target& target) override {
        lineIndicator = CreateLineRenderer(target, 6);
        // Hidden first, so that the line does not show at full strength before the fade to white
        // begins.
        lineIndicator->SetAlpha(0);
        const auto fade = Motion::GraphicAnimation::Color(
            Motion::EngineGraphic(*lineIndicator), engine::Colour::White(),
            {0.3f, Motion::EasingFunctionAnimation(Motion::EasingFunction::Ease::Linear)});
        const auto animation = Get<Motion::AnimationControl>();
        animation->Add(fade, true);
        // The caller gets a plain pointer to the control on this same object, so that control must
        // exist and outlast the wait.
        return animation.Get();
    }
};
DESCRIBE(HintsDemoFactory)

class HintsDemo : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override {
        // Both tables get the demo's rows before the routine starts, so no hint here begins with
        // other rows.
        ConfigManager::instance()->configTutorial.NewTable().LoadFromAssetPath("Prefab/Unused/Hints/Rows");
        ConfigManager::instance()->configTutorial2.NewTable().LoadFromAssetPath("Prefab/Unused/Hints/Rows2");
        DSystem::instance()->SetLanguage();
        StartRoutine(ShowAll());
    }

    // Goes through the listed hints, then the node about a thing in the scene, then the one about
    // a control, and last the flow. Each stage waits for the one before, so a hint that is never
    // closed holds up all the rest.
    engine::Routine<> ShowAll() {
        for (const auto& hint : hints) {
            co_await engine::NextFrame();
            // Only a TutorialNode has this step, and it comes before ShowMe.
            if (const auto node = hint.As<TutorialNode>()) node->InitNode();
            // The wait below ends when the reference turns empty, so a hint has to be destroyed on
            // closing; hiding it is not enough.
            hint->ShowMe();
            while (hint) co_await engine::NextFrame();
        }
        // The control's parent is away while the thing is explained, and comes back before the
        // control's own turn.
        control->Object().Parent()->SetActive(false);
        // The wait below watches a flag shared by these nodes. Init must have raised it by its
        // return, or the wait is over at once.
        aboutThing->Init(*thing, thing->Get<SimpleTutorialNode>()->_tutorial);
        while (*SimpleTutorialNode::isShow) co_await engine::NextFrame();
        control->Object().Parent()->SetActive(true);
        aboutControl->Init(*control, control->Get<SimpleTutorialNode>()->_tutorial);
        while (*SimpleTutorialNode::isShow) co_await engine::NextFrame();
        // The factory comes first, as the flow's steps are made through it.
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
