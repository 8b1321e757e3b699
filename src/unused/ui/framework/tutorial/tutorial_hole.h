/*
 * Declares the layer that stays up from PlayFocusAnim until the animation started by HideAnimation
 * is over.
 */
#pragma once

#include "engine/ui/widget.h"
#include "ui/framework/animation/animation_control.h"

namespace PimLibs::Tutorial::Indicator {

using UI::Animation::AnimationControl, UI::Animation::IAnimationWait;

// Dims all but its target.
class TutorialHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Null when there is no animation to wait for. The component keeps the ownership.
    const IAnimationWait* PlayFocusAnim(const engine::Box& target);
    void SetHoleOutsideObject(const engine::Box& target);
    const IAnimationWait* HideAnimation();
    void Hide() { Object().SetActive(false); }

private:
    void OnCreate() override;
    void OnFrame() override;
    const IAnimationWait* Play(const engine::Ref<AnimationControl>& animation);

    engine::Ref<engine::Box> Hole;
    // `currentAnim` is the one of the two that was played last, or null.
    engine::Ref<AnimationControl> showAnim, hideAnim, currentAnim;
    engine::Ref<engine::ColouredWidget> backgroundImage;
    engine::Colour backgroundDefaultColor;
    // Keeps OnFrame from hiding the layer when `showAnim` ends.
    bool targetActive = false;
};

}  // namespace PimLibs::Tutorial::Indicator
