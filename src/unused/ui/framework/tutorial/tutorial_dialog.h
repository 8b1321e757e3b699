/*
 * Declares the component that marks a target with an arrow and a message box: ShowMessage puts
 * both up, and HideMessage takes down what `showDialog` and `showArrow` remember.
 */
#pragma once

#include "ui/framework/animation/animation_control.h"
#include "unused/ui/framework/tutorial/tutorial.h"
#include "unused/ui/framework/tutorial/tutorial_dialog_msg.h"

namespace PimLibs::Tutorial {

using UI::Animation::AnimationControl;
using UI::Tutorial::TutorialDialogMsg;

// An arrow and a message for each side of a target, of which one each is shown.
class TutorialDialog : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Null for a custom position, and then no message is shown.
    virtual engine::Ref<TutorialDialogMsg> GetDialog(MessagePosition position) const;
    virtual void ShowArrow(const Tutorial& step, const engine::Box& target, ArrowPosition position);
    virtual void ShowMessageDialog(const Tutorial& step, const engine::Box& target,
                                   const std::string& message, MessagePosition position);
    void ShowMessage(const Tutorial& step, const engine::Box& target, const std::string& message,
                     MessagePosition messagePosition, ArrowPosition arrowPosition);
    void HideMessage();

private:
    // `showDialog` is no fifth box: it refers to the one on screen and is null when there is none.
    engine::Ref<TutorialDialogMsg> RDialog, LDialog, RBDialog, LBDialog, showDialog;
    engine::Ref<engine::SceneObject> ArrowL, ArrowR, ArrowU, ArrowD;  // named after where they point
    engine::Ref<engine::SceneObject> showArrow;
    engine::Ref<AnimationControl> AnimationIn;
    float ArrowAnimationTime = 0.5f, ArrowAnimDistance = 30;
};

}  // namespace PimLibs::Tutorial
