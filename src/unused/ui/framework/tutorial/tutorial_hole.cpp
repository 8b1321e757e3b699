/*
 * Lays the hole over a target and plays the show or hide animation, one at a time in
 * `currentAnim`; after HideAnimation, OnFrame switches the object off once the animation has
 * ended.
 */
#include "unused/ui/framework/tutorial/tutorial_hole.h"

#include "engine/ui/canvas.h"
#include "ui/framework/utilities.h"

namespace PimLibs::Tutorial::Indicator {

DESCRIBE(TutorialHole, Hole, showAnim, hideAnim, backgroundImage)

void TutorialHole::OnCreate() {
    if (backgroundImage) backgroundDefaultColor = backgroundImage->Colour();
}

void TutorialHole::OnFrame() {
    if (currentAnim && !currentAnim->IsPlaying() && !targetActive) Hide();
}

const IAnimationWait* TutorialHole::PlayFocusAnim(const engine::Box& target) {
    Object().SetActive(true);
    targetActive = true;
    SetHoleOutsideObject(target);
    if (currentAnim) currentAnim->Stop();
    // An animation that was stopped halfway may have left another colour.
    if (backgroundImage) backgroundImage->SetColour(backgroundDefaultColor);
    return Play(showAnim);
}

void TutorialHole::SetHoleOutsideObject(const engine::Box& target) {
    // The target's box must be up to date before the hole is laid over it.
    engine::Canvas::LayoutNow();
    if (Hole) UI::UIUtilities::LayOver(target, *Hole);
}

const IAnimationWait* TutorialHole::HideAnimation() {
    targetActive = false;
    if (currentAnim) currentAnim->Stop();
    if (!hideAnim) Hide();
    // Without `hideAnim`, or when the object is already off, the result is null: there is nothing
    // to wait for.
    return Play(Object().IsActive() ? hideAnim : nullptr);
}

const IAnimationWait* TutorialHole::Play(const engine::Ref<AnimationControl>& animation) {
    currentAnim = animation;
    if (animation) animation->Play();
    return animation.Get();
}

}  // namespace PimLibs::Tutorial::Indicator
