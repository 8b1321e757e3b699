/*
 * Draws the parts of a click step: a hole around the target, an arrow, and a message box. The
 * factory copies its two templates onto the tutorial layers in Init and then passes the calls of
 * the step on to the copies. The hole alone returns animations that a step can wait for, while the
 * dialog is shown and hidden without a wait. Places beside the target are worked out from its area
 * on the screen, so the layout is brought up to date before that area is read.
 */
#include "ui/framework/tutorial/default_tutorial_factory.h"

#include "ui/framework/animation/track_animation.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/utilities.h"

namespace PimLibs::Tutorial {

using engine::Vec2, engine::Vec3;

DESCRIBE(TutorialHole, Hole, showAnim, hideAnim, backgroundImage)
DESCRIBE(TutorialDialogMsg, message)
DESCRIBE(TutorialDialog, RDialog, LDialog, RBDialog, LBDialog, ArrowL, ArrowR, ArrowU, ArrowD, AnimationIn,
         ArrowAnimationTime, ArrowAnimDistance)
DESCRIBE(DefaultTutorialFactory, HolePrefab, DialogPrefab)

namespace {

// Layer 1, between these two, holds the copy of the widget to click (kLayerOfCopies in
// tutorial_steps.cpp).
constexpr int kLayerOfHole = 0, kLayerOfDialog = 2;

engine::SceneObject& CopyOntoLayer(const engine::Template& original, int layer) {
    engine::SceneObject& copy =
        *original.Clone(UI::UISystem::GetViewManager()->GetTutorialLayer(layer).Object.Get());
    UI::UIUtilities::StretchRectTransform(copy);
    return copy;
}

// The place is given from the target's middle, in parts of its size.
void ShowBeside(engine::SceneObject& object, const engine::Box& target, Vec2 place) {
    // The object is activated before the layout runs, and the area is read after it. For a target
    // 200 wide and 100 high, the place {0.5, 0} is 100 to the side of its middle, which is on its
    // edge.
    object.SetActive(true);
    engine::Canvas::LayoutNow();
    const engine::Rect area = target.AreaOnScreen();
    object.SetPosition(Vec3(area.Centre() + Vec2{place.x * area.width, place.y * area.height}));
}

}  // namespace

// ---- The hole

void TutorialHole::OnCreate() {
    if (backgroundImage) backgroundDefaultColor = backgroundImage->Colour();
}

void TutorialHole::OnFrame() {
    // This ends a hide animation: HideAnimation clears `targetActive`, and the object is switched
    // off once the animation has stopped. After a show animation, `targetActive` is still set and
    // the hole stays.
    if (currentAnim && !currentAnim->IsPlaying() && !targetActive) Hide();
}

const IAnimationWait* TutorialHole::PlayFocusAnim(const engine::Box& target) {
    Object().SetActive(true);
    targetActive = true;
    SetHoleOutsideObject(target);
    if (currentAnim) currentAnim->Stop();
    // An animation that was stopped halfway may have left another colour, so the one from OnCreate
    // is put back before the next animation plays.
    if (backgroundImage) backgroundImage->SetColour(backgroundDefaultColor);
    return Play(showAnim);
}

void TutorialHole::SetHoleOutsideObject(const engine::Box& target) {
    engine::Canvas::LayoutNow();
    if (Hole) UI::UIUtilities::LayOver(target, *Hole);
}

const IAnimationWait* TutorialHole::HideAnimation() {
    targetActive = false;
    if (currentAnim) currentAnim->Stop();
    // Without a hide animation the hole goes at once. The object is then inactive, so Play gets
    // null, clears `currentAnim` and returns null, and the step has nothing to wait for.
    if (!hideAnim) Hide();
    return Play(Object().IsActive() ? hideAnim : nullptr);
}

const IAnimationWait* TutorialHole::Play(const engine::Ref<AnimationControl>& animation) {
    currentAnim = animation;
    if (animation) animation->Play();
    return animation.Get();
}

// ---- Arrow and message

void TutorialDialogMsg::SetText(const std::string& text) {
    if (message) message->SetText(text);
}

engine::Ref<TutorialDialogMsg> TutorialDialog::GetDialog(MessagePosition position) const {
    const engine::Ref<TutorialDialogMsg> boxes[] = {RDialog, LDialog, RBDialog, LBDialog};
    // The order of `boxes` must match the values of MessagePosition, and so must kPlaces in
    // ShowMessageDialog. Positions after LeftBottom have no box here.
    return position <= MessagePosition::LeftBottom ? boxes[engine::Index(position)] : nullptr;
}

void TutorialDialog::ShowArrow(const Tutorial& step, const engine::Box& target) {
    if (!step.IsShowArrow()) return;
    // Indexed by ArrowPosition, so the order counts. The vector is the side of the target on which
    // the arrow stands, opposite to where it points: ArrowR stands at {-1, 0}, left of the target.
    const std::pair<engine::Ref<engine::SceneObject>, Vec2> arrows[] = {
        {ArrowR, {-1, 0}}, {ArrowL, {1, 0}}, {ArrowU, {0, -1}}, {ArrowD, {0, 1}}};
    Vec2 side;
    if (step.GetArrowPosition() <= ArrowPosition::Down)
        std::tie(showArrow, side) = arrows[engine::Index(step.GetArrowPosition())];
    if (!showArrow) return;
    // Half of `side` reaches from the middle of the target to its edge.
    ShowBeside(*showArrow, target, side / 2);
    const auto bob = showArrow->Get<AnimationControl>();
    if (!bob) return;
    bob->ResetAll();
    // The movement starts from the local position that ShowBeside has just set, so it must be
    // added after that call. It leads away from the target: with the default distance, ArrowL
    // swings 30 units along x.
    bob->Add(UI::Animation::TransformAnimation::Position(
        *showArrow, showArrow->LocalPosition() + Vec3(side * ArrowAnimDistance),
        {ArrowAnimationTime, UI::Animation::SinFunctionAnimation()}));
    bob->SetLoopMode(true);
    bob->Play();
}

void TutorialDialog::ShowMessageDialog(const Tutorial& step, const engine::Box& target,
                                       const std::string& message) {
    // In parts of the size of the target: for one of 200 by 100, the first place is 50 along x and
    // 50 along y from its middle.
    constexpr Vec2 kPlaces[] = {{0.25f, 0.5f}, {-0.25f, 0.5f}, {0.25f, -0.5f}, {-0.25f, -0.5f}};
    const MessagePosition position = step.GetMessagePosition();
    const auto box = GetDialog(position);
    if (!step.IsShowMessage() || message.empty() || !box) return;
    showDialog = box;
    box->SetText(message);
    // An override of GetDialog may give a box for a position after LeftBottom. Such a box is put
    // on the middle of the target.
    ShowBeside(box->Object(), target,
               position <= MessagePosition::LeftBottom ? kPlaces[engine::Index(position)] : Vec2{});
    if (AnimationIn) AnimationIn->Play();
}

void TutorialDialog::ShowMessage(const Tutorial& step, const engine::Box& target,
                                 const std::string& message) {
    ShowArrow(step, target);
    ShowMessageDialog(step, target, message);
}

void TutorialDialog::HideMessage() {
    // The exchange forgets what was shown, so a second call does nothing.
    if (const auto box = std::exchange(showDialog, nullptr)) box->Object().SetActive(false);
    if (const auto arrow = std::exchange(showArrow, nullptr)) arrow->SetActive(false);
}

// ---- The factory

void DefaultTutorialFactory::Init() {
    // A repeated call keeps the copies that exist. HolePrefab must carry a TutorialHole, which
    // stays hidden until the first PlayFocusAnim.
    if (!hole && HolePrefab) {
        hole = CopyOntoLayer(*HolePrefab, kLayerOfHole).Get<TutorialHole>();
        hole->Hide();
    }
    if (!dialog && DialogPrefab) dialog = CopyOntoLayer(*DialogPrefab, kLayerOfDialog).Get<TutorialDialog>();
}

// The step does not wait for the hole to open.
const IAnimationWait* DefaultTutorialFactory::ShowBackground(const Tutorial&, const Target& target) {
    if (hole) hole->PlayFocusAnim(*target);
    return nullptr;
}

const IAnimationWait* DefaultTutorialFactory::ShowMessage(const Tutorial& step, const Target& target,
                                                          const std::string& message) {
    if (dialog) dialog->ShowMessage(step, *target, message);
    return nullptr;
}

const IAnimationWait* DefaultTutorialFactory::HideMessage() {
    if (dialog) dialog->HideMessage();
    return nullptr;
}

}  // namespace PimLibs::Tutorial
