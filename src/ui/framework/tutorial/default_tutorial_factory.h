/*
 * Declares the widgets that point out the target of a tutorial step, and the factory that drives
 * them. The factory owns no step logic: it lets LogicTutorialFactory create the steps, and these
 * call back to show and hide the background and the message. A returned IAnimationWait is
 * something the step should wait for, and null means that it can go on. Init has to run before the
 * first step is shown, because without the copies that it makes the calls do nothing.
 */
#pragma once

#include "engine/ui/widgets.h"
#include "ui/framework/tutorial/tutorial_steps.h"

namespace PimLibs::Tutorial {

using UI::Animation::AnimationControl;

// Dims all but its target.
class TutorialHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    const IAnimationWait* PlayFocusAnim(const engine::Box& target);
    void SetHoleOutsideObject(const engine::Box& target);
    const IAnimationWait* HideAnimation();
    // Switches the hole off without an animation and leaves `targetActive` as it is.
    void Hide() { Object().SetActive(false); }

private:
    void OnCreate() override;
    void OnFrame() override;
    const IAnimationWait* Play(const engine::Ref<AnimationControl>& animation);

    engine::Ref<engine::Box> Hole;
    // `currentAnim` is the animation that was played last, or null if the last call had none to
    // play. OnFrame watches it.
    engine::Ref<AnimationControl> showAnim, hideAnim, currentAnim;
    engine::Ref<engine::ColouredWidget> backgroundImage;
    engine::Colour backgroundDefaultColor;
    // True from PlayFocusAnim until HideAnimation. It tells OnFrame whether the end of an
    // animation means that the hole should go.
    bool targetActive = false;
};

class TutorialDialogMsg : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetText(const std::string& text);

private:
    engine::Ref<engine::Label> message;
};

// An arrow and a message for each side of a target, of which one each is shown.
class TutorialDialog : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Null if there is no box for the position, in which case ShowMessageDialog shows nothing.
    virtual engine::Ref<TutorialDialogMsg> GetDialog(MessagePosition position) const;
    virtual void ShowArrow(const Tutorial& step, const engine::Box& target);
    virtual void ShowMessageDialog(const Tutorial& step, const engine::Box& target,
                                   const std::string& message);
    void ShowMessage(const Tutorial& step, const engine::Box& target, const std::string& message);
    void HideMessage();

private:
    // `showDialog` is the box that is shown now, and null after HideMessage.
    engine::Ref<TutorialDialogMsg> RDialog, LDialog, RBDialog, LBDialog, showDialog;
    engine::Ref<engine::SceneObject> ArrowL, ArrowR, ArrowU, ArrowD,
        showArrow;  // named after where they point
    engine::Ref<AnimationControl> AnimationIn;
    // The time goes to the animation as its duration setting, and the distance is how far the
    // arrow moves from its place.
    float ArrowAnimationTime = 0.5f, ArrowAnimDistance = 30;
};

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
    // Null without a hole or without a hide animation, so the step passes on to its next state.
    const IAnimationWait* HideBackground() override { return hole ? hole->HideAnimation() : nullptr; }
    const IAnimationWait* ShowMessage(const Tutorial& step, const Target& target,
                                      const std::string& message) override;
    const IAnimationWait* HideMessage() override;

private:
    engine::TemplateRef HolePrefab, DialogPrefab;  // each may be left out
    // The copies that Init makes. They stay null if their template is left out, and each use
    // checks for that.
    engine::Ref<TutorialHole> hole;
    engine::Ref<TutorialDialog> dialog;
    LogicTutorialFactory baseTutorial;
};

}  // namespace PimLibs::Tutorial
