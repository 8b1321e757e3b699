/*
 * Draws tutorial steps with one hole and one dialog, which Init copies from their templates and
 * all later steps share. The show and hide methods pass their work on to these two and skip
 * whichever is missing. A returned wait is what the caller has to watch before it goes on, and
 * null means there is nothing to watch. HideIndicator and HideBackground return the same
 * animationWait, so its content changes with later calls.
 */
#include "unused/ui/framework/tutorial/default_tutorial_factory.h"

#include "engine/ui/gradient_border.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view_manager.h"

namespace PimLibs::Tutorial {

DESCRIBE(DefaultTutorialFactory, HolePrefab, DialogPrefab)

namespace {

// Layer 1, between the two, takes the button copies of ClickButtonTutorial.
constexpr int kLayerOfHole = 0, kLayerOfDialog = 2;

engine::SceneObject& CopyOntoLayer(const engine::Template& original, int layer) {
    engine::SceneObject& copy =
        *original.Clone(UI::UISystem::GetViewManager()->GetTutorialLayer(layer).Object.Get());
    UI::UIUtilities::StretchRectTransform(copy);
    return copy;
}

}  // namespace

// Can be called again: a hole or dialog that is already there is kept. The hole stays hidden until
// a step focuses it.
void DefaultTutorialFactory::Init() {
    if (!hole && HolePrefab) {
        hole = CopyOntoLayer(*HolePrefab, kLayerOfHole).Get<Indicator::TutorialHole>();
        hole->Hide();
    }
    if (!dialog && DialogPrefab) dialog = CopyOntoLayer(*DialogPrefab, kLayerOfDialog).Get<TutorialDialog>();
}

// The step does not wait for the hole to open.
const IAnimationWait* DefaultTutorialFactory::ShowBackground(const Tutorial&, const Target& target) {
    if (!hole) return nullptr;
    animationWait.Clear();
    animationWait.Add(hole->PlayFocusAnim(*target));
    return nullptr;
}

const IAnimationWait* DefaultTutorialFactory::HideBackground() {
    // The wait is not cleared first, so an indicator animation that HideIndicator has just put in
    // is waited for as well.
    if (hole) animationWait.Add(hole->HideAnimation());
    return &animationWait;
}

const IAnimationWait* DefaultTutorialFactory::ShowMessage(const Tutorial& step, const Target& target,
                                                          const std::string& message,
                                                          MessagePosition messagePosition,
                                                          ArrowPosition arrowPosition) {
    if (dialog) dialog->ShowMessage(step, *target, message, messagePosition, arrowPosition);
    return nullptr;
}

const IAnimationWait* DefaultTutorialFactory::HideMessage() {
    if (dialog) dialog->HideMessage();
    return nullptr;
}

// ---- The line

engine::Ref<engine::GradientBorder> DefaultTutorialFactory::CreateLineRenderer(const Target& target,
                                                                               float width) {
    // As a child of the target, stretched over it, the line takes its place and size from the
    // target.
    const auto object = engine::SceneObject::Create("LineBound", &target->Object());
    object->Add<engine::Box>();
    UI::UIUtilities::StretchRectTransform(*object);
    const auto line = object->Add<engine::GradientBorder>();
    line->SetGradient(false);
    line->SetThickness(width);
    return line;
}

const IAnimationWait* DefaultTutorialFactory::HideIndicator() {
    if (!lineIndicator) return nullptr;
    const auto animation = Get<AnimationControl>();
    // Without an animation to play, the line goes at once and there is nothing to wait for.
    if (!animation) {
        std::exchange(lineIndicator, nullptr)->Object().Destroy();
        return nullptr;
    }
    animation->SetInverseMode(true);
    animation->Play();
    // The line must last until the animation has run back; OnIndicatorHidden then destroys it.
    animation->OnFinish.Add(this, &DefaultTutorialFactory::OnIndicatorHidden);
    animationWait.Clear();
    animationWait.Add(animation.Get());
    return &animationWait;
}

// The member is emptied before the object goes, so a further call finds no line and only resets
// the animation.
void DefaultTutorialFactory::OnIndicatorHidden(UI::Animation::IAnimationControl&) {
    if (const auto line = std::exchange(lineIndicator, nullptr)) line->Object().Destroy();
    Get<AnimationControl>()->ResetAll();
}

}  // namespace PimLibs::Tutorial
