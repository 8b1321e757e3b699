/*
 * Places an arrow and a message box beside a target and shows them. ShowMessage calls ShowArrow
 * and ShowMessageDialog, which check the step's flags, pick the object for the position and leave
 * the placing to ShowBeside. What is on screen is kept in `showArrow` and `showDialog`, which
 * HideMessage needs to switch it off.
 */
#include "unused/ui/framework/tutorial/tutorial_dialog.h"

#include <tuple>

#include "engine/ui/canvas.h"
#include "unused/ui/framework/animation/track_animation.h"

namespace PimLibs::Tutorial {

using engine::Vec2, engine::Vec3;

DESCRIBE(TutorialDialog, RDialog, LDialog, RBDialog, LBDialog, ArrowL, ArrowR, ArrowU, ArrowD, AnimationIn,
         ArrowAnimationTime, ArrowAnimDistance)

namespace {

// The place is given from the target's middle, in parts of its size.
void ShowBeside(engine::SceneObject& object, const engine::Box& target, Vec2 place) {
    object.SetActive(true);
    // Comes after the object is switched on and before the target is measured, so that the area is
    // the current one.
    engine::Canvas::LayoutNow();
    const engine::Rect area = target.AreaOnScreen();
    object.SetPosition(Vec3(area.Centre() + Vec2{place.x * area.width, place.y * area.height}));
}

}  // namespace

engine::Ref<TutorialDialogMsg> TutorialDialog::GetDialog(MessagePosition position) const {
    // In the order of MessagePosition, whose value is the index. Custom positions get no box here;
    // a subclass can supply one.
    const engine::Ref<TutorialDialogMsg> boxes[] = {RDialog, LDialog, RBDialog, LBDialog};
    return position <= MessagePosition::LeftBottom ? boxes[engine::Index(position)] : nullptr;
}

void TutorialDialog::ShowArrow(const Tutorial& step, const engine::Box& target, ArrowPosition position) {
    if (!step.IsShowArrow()) return;
    // In the order of ArrowPosition. The arrow that points right stands on the target's left,
    // hence {-1, 0}.
    const std::pair<engine::Ref<engine::SceneObject>, Vec2> arrows[] = {
        {ArrowR, {-1, 0}}, {ArrowL, {1, 0}}, {ArrowU, {0, -1}}, {ArrowD, {0, 1}}};
    Vec2 side;
    if (position <= ArrowPosition::Down) std::tie(showArrow, side) = arrows[engine::Index(position)];
    if (!showArrow) return;
    // Half the size from the middle is the edge: with a target 80 wide and its middle at x = 100,
    // ArrowR goes to 100 - 40 = 60.
    ShowBeside(*showArrow, target, side / 2);
    const auto bob = showArrow->Get<AnimationControl>();
    if (!bob) return;
    bob->ResetAll();
    bob->Add(UI::Animation::TransformAnimation::Position(
        *showArrow, showArrow->LocalPosition() + Vec3(side * ArrowAnimDistance),
        {ArrowAnimationTime, UI::Animation::SinFunctionAnimation()}));
    bob->SetLoopMode(true);
    bob->Play();
}

void TutorialDialog::ShowMessageDialog(const Tutorial& step, const engine::Box& target,
                                       const std::string& message, MessagePosition position) {
    // In the order of MessagePosition too. For a target of 200 x 100, RightTop lies (50, 50) from
    // its middle.
    constexpr Vec2 kPlaces[] = {{0.25f, 0.5f}, {-0.25f, 0.5f}, {0.25f, -0.5f}, {-0.25f, -0.5f}};
    const auto box = GetDialog(position);
    if (!step.IsShowMessage() || message.empty() || !box) return;
    showDialog = box;
    box->SetText(message);
    ShowBeside(box->Object(), target,
               position <= MessagePosition::LeftBottom ? kPlaces[engine::Index(position)] : Vec2{});
    if (!AnimationIn) return;
    AnimationIn->ResetAll();
    AnimationIn->Play();
}

void TutorialDialog::ShowMessage(const Tutorial& step, const engine::Box& target, const std::string& message,
                                 MessagePosition messagePosition, ArrowPosition arrowPosition) {
    ShowArrow(step, target, arrowPosition);
    ShowMessageDialog(step, target, message, messagePosition);
}

void TutorialDialog::HideMessage() {
    // Both are emptied as they are switched off, so a second call does nothing.
    if (const auto box = std::exchange(showDialog, nullptr)) box->Object().SetActive(false);
    if (const auto arrow = std::exchange(showArrow, nullptr)) arrow->SetActive(false);
}

}  // namespace PimLibs::Tutorial
