#pragma once

#include "ui/framework/animation/animation_control.h"
#include "unused/ui/framework/tutorial/tutorial.h"

namespace engine {
class Box;
}

namespace PimLibs::Tutorial {

using UI::Animation::IAnimationWait;

// Makes the steps, and shows what they point at. What showing and hiding give back is waited for; it may be
// none.
class ITutorialFactory {
public:
    using Target = engine::Ref<engine::Box>;

    virtual std::shared_ptr<Tutorial> CreateTutorial(TutorialManager& manager, const TutorialData& data) = 0;
    virtual void OnFinishTutorial(TutorialManager&, Tutorial&) {}
    virtual const IAnimationWait* ShowBackground(const Tutorial&, const Target&) { return nullptr; }
    virtual const IAnimationWait* ShowIndicator(const Tutorial&, const Target&) { return nullptr; }
    virtual const IAnimationWait* ShowMessage(const Tutorial&, const Target&, const std::string&,
                                              MessagePosition, ArrowPosition) {
        return nullptr;
    }
    virtual const IAnimationWait* HideBackground() { return nullptr; }
    virtual const IAnimationWait* HideIndicator() { return nullptr; }
    virtual const IAnimationWait* HideMessage() { return nullptr; }

protected:
    ~ITutorialFactory() = default;
};

// Knows the kinds in steps/ by their `Type`, and shows nothing.
class LogicTutorialFactory final : public ITutorialFactory {
public:
    std::shared_ptr<Tutorial> CreateTutorial(TutorialManager& manager, const TutorialData& data) override;
};

}  // namespace PimLibs::Tutorial
