#pragma once

#include "engine/scene/template.h"
#include "unused/ui/framework/tutorial/logic_tutorial_factory.h"
#include "unused/ui/framework/tutorial/tutorial_dialog.h"
#include "unused/ui/framework/tutorial/tutorial_hole.h"

namespace engine {
class GradientBorder;
}

namespace PimLibs::Tutorial {

// Beside a TutorialManager: shows its click steps with a hole and a dialog on the view manager's tutorial
// layer.
class DefaultTutorialFactory : public engine::Component, public ITutorialFactory {
    DESCRIBED(engine::Component)
public:
    void Init();

    std::shared_ptr<Tutorial> CreateTutorial(TutorialManager& manager, const TutorialData& data) override {
        return baseTutorial.CreateTutorial(manager, data);
    }
    const IAnimationWait* ShowBackground(const Tutorial& step, const Target& target) override;
    const IAnimationWait* HideBackground() override;
    const IAnimationWait* HideIndicator() override;
    const IAnimationWait* ShowMessage(const Tutorial& step, const Target& target, const std::string& message,
                                      MessagePosition messagePosition, ArrowPosition arrowPosition) override;
    const IAnimationWait* HideMessage() override;

protected:
    // A line around the target. It shows none itself; a kind of one's own may, in ShowIndicator.
    static engine::Ref<engine::GradientBorder> CreateLineRenderer(const Target& target, float width);
    // Before it goes, the animation beside the factory plays backwards.
    engine::Ref<engine::GradientBorder> lineIndicator;

private:
    void OnIndicatorHidden(UI::Animation::IAnimationControl&);

    engine::TemplateRef HolePrefab, DialogPrefab;  // each may be left out
    engine::Ref<Indicator::TutorialHole> hole;
    engine::Ref<TutorialDialog> dialog;
    UI::Animation::MultiAnimationWait animationWait;
    LogicTutorialFactory baseTutorial;
};

}  // namespace PimLibs::Tutorial
