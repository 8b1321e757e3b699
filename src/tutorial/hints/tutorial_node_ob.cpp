#include "tutorial/hints/tutorial_node_ob.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

using engine::Tween, engine::Vec2, engine::Vec3;

DESCRIBE(TutorialNodeOB, lbTip, lbTouchToContinue, colliderUGUI, spImange, allGo, allCollider, atNode, textBG,
         textBGOutline, goDialog, goImange, goTouch, spOutlineCircle, spOutlineRect, over, onThing, NextClick,
         OnClick, OnPressThing, OnClickThing)

namespace {

constexpr float kHintFadeIn = 0.3f, kHintFadeOut = 1;  // seconds
// How long the frame closes in on the control, and how long the arrow shows.
constexpr float kFramePulseSeconds = 1.5f, kArrowSeconds = 4;
constexpr float kNarrowShape = 1.5802469f;  // width divided by height, below which a screen counts as narrow
constexpr float kTipScaleWhenNarrow = 0.8f;
constexpr float kTipWidthPerCharacter = 10, kWidestTip = 400;  // pixels
constexpr Vec2 kPlainTip{472, 90}, kTipInDialog{492, 73};      // pixels
constexpr Vec2 kAreaWithoutWidth{246, 81};                     // the hole for a control without a size
constexpr float kPlainTipText = 35, kSmallTipText = 23;        // pixels

// The way from the middle of the control to the middle of a text or an arrow of this size. `code` names the
// part of the text that lies on the middle of the control: "TL" is its top left corner, "B" its bottom edge.
Vec2 WayToMiddle(std::string_view code, Vec2 size) {
    // SetPivot gives the opposite corner or edge: the bottom right for "TL".
    const Vec2 opposite = engine::PlaceOf(QZ2TutorialViewNew::SetPivot(code));
    return {(opposite.x - 0.5f) * size.x, (opposite.y - 0.5f) * size.y};
}

// The place of a corner or an edge in parts of the screen. "RT", for example, gives {1, 1}.
Vec2 CornerNamed(std::string_view letters) {
    const auto has = [&](char letter) { return letters.find(letter) != letters.npos; };
    return {has('L') ? 0 : has('R') ? 1 : 0.5f, has('B') ? 0 : has('T') ? 1 : 0.5f};
}

Vec2 Stretched(Vec2 way, Vec2 factor) { return {way.x * factor.x, way.y * factor.y}; }

// The area on the screen that the box collider of a thing covers, in pixels. Without such a collider, the
// thing covers only a point.
engine::Rect AreaOfThing(const engine::SceneObject& thing) {
    const auto camera = engine::Camera::Main();
    if (!camera) return {};
    const auto collider = thing.Get<engine::BoxCollider>();
    const Vec3 centre = collider ? collider->Centre() : Vec3{};
    const Vec3 half = collider ? collider->Size() / 2 : Vec3{};
    Vec2 least{engine::kInfinity, engine::kInfinity}, most = least * -1;
    for (const float x : {-half.x, half.x})
        for (const float y : {-half.y, half.y})
            for (const float z : {-half.z, half.z}) {
                const Vec2 corner = camera->ToScreen(thing.ToWorld(centre + Vec3{x, y, z})).XY();
                least = {std::min(least.x, corner.x), std::min(least.y, corner.y)};
                most = {std::max(most.x, corner.x), std::max(most.y, corner.y)};
            }
    return engine::Rect::Between(least, most);
}

}  // namespace

void TutorialNodeOB::Show(HintNode& node, const Style& style) {
    const TutorialConfig& row = *node.myconfig;
    Tween::KillAllBelow(Object());
    Object().SetActive(true);
    tuto = &node;
    forceStopAfterSecond = style.seconds > 0;
    playHideEffect = false;
    timeStop = engine::Time::Now() + style.seconds;
    allGo->SetAlpha(style.isDecorated ? 0 : 1);
    allGo->FadeTo(1, kHintFadeIn).Unscaled();

    ShowTip(row, style);
    ShowArrow(row, style.arrowFactor);
    ShowDecorations(row, style.isDecorated);
    over->Object().SetActive(style.hasFrame);
    PulseFrame();
    const Vec2 corner = CornerNamed(row.sideBtnNext);
    lbTouchToContinue->Box().SetAnchor({corner, corner});
    lbTouchToContinue->SetActive(false);
    if (row.isShowNext == 1) AutoHideFinger();
    LayAround(node.Object());
    waitedForSignal = node.WaitsForSignal();
    ShowUnlessHeldBack();
}

void TutorialNodeOB::Hide() {
    tuto = nullptr;
    Object().SetActive(false);
}

void TutorialNodeOB::ShowTip(const TutorialConfig& row, const Style& style) {
    // In UTF-8, all bytes of a character but the first have the form 10xxxxxx.
    const auto characters =
        std::ranges::count_if(row.stringTip, [](char byte) { return (byte & 0xC0) != 0x80; });
    // The width of a decorated text, which depends on its length.
    const float fitted = std::min(kTipWidthPerCharacter * static_cast<float>(characters), kWidestTip);
    Vec2 size = style.hasDialog ? kTipInDialog : kPlainTip;
    if (style.isDecorated) size = {fitted, kTipInDialog.y};
    const bool isNarrow = engine::Screen::Size().x < kNarrowShape * engine::Screen::Size().y;
    lbTip->SetText(row.stringTip);
    lbTip->SetTextSize(style.isDecorated || style.hasDialog ? kSmallTipText : kPlainTipText);
    lbTip->SetActive(!row.stringTip.empty());
    lbTip->Box().SetSize(size);
    lbTip->Object().SetLocalScale(Vec3::One() * (isNarrow ? kTipScaleWhenNarrow : 1));
    const Vec2 place = isNarrow && style.tipWhenNarrow
                           ? *style.tipWhenNarrow
                           : Stretched(WayToMiddle(row.sideText, size), style.tipFactor);
    for (const auto& part : {engine::Ref(&lbTip->Box()), goDialog, textBG, textBGOutline})
        part->SetOffset(place);

    goDialog->Object().SetActive(style.hasDialog);
    for (const auto& ground : {textBG, textBGOutline})
        ground->Object().SetActive(style.isDecorated && characters > 0);
    constexpr float kPanelMargin = 30, kLineMargin = 80;  // pixels
    textBG->SetWidth(fitted + kPanelMargin);
    textBGOutline->SetWidth(2 * fitted + kLineMargin);  // a thin line, which is much wider than the panel
}

// The picture shows an arrow that points up. It is turned so that it points at the control.
void TutorialNodeOB::ShowArrow(const TutorialConfig& row, Vec2 factor) {
    spImange->SetActive(!row.image.empty());
    if (row.image.empty()) return;
    spImange->SetPicture("Icons/" + row.image);
    engine::Canvas::LayoutNow();
    // In spite of its name, the column `sideFinger` is about the arrow.
    const Vec2 way = Stretched(WayToMiddle(row.sideFinger, spImange->Box().Size()), factor);
    goImange->SetOffset(way);
    goImange->Object().SetLocalAngles(
        {0, 0, way == Vec2{} ? 0 : std::atan2(way.x, -way.y) * engine::kDegreesPerRadian});
}

void TutorialNodeOB::ShowDecorations(const TutorialConfig& row, bool isDecorated) {
    constexpr int kCircle = 1, kRectangle = 2;  // values of `outline`; any other value means no outline
    goTouch->Object().SetActive(isDecorated && row.isShowFinger == 1);
    spOutlineCircle->Object().SetActive(isDecorated && row.outline == kCircle);
    spOutlineRect->Object().SetActive(isDecorated && row.outline == kRectangle);
    for (const auto& outline : {spOutlineCircle, spOutlineRect})
        outline->SetSize({static_cast<float>(row.outlineSizeX), static_cast<float>(row.outlineSizeY)});
}

void TutorialNodeOB::PulseFrame() {
    Tween::KillAllOf(over->Object());
    constexpr float kFirstSize = 1.6f;  // the frame begins larger than the control, and closes in on it
    over->Object().SetLocalScale({kFirstSize, kFirstSize, 1});
    Tween::Scale(over->Object(), Vec3::One(), kFramePulseSeconds).Ease(engine::Ease::OutCubic).Unscaled();
}

// In spite of its name, this function hides the arrow, not the finger. In the first step the arrow stays.
void TutorialNodeOB::AutoHideFinger() {
    if (GameHub::instance()->userData->tutorialStep != 1)
        Tween::Wait(*this, kArrowSeconds).Unscaled().OnEnd([this] { spImange->SetActive(false); });
}

// Most of the calls below can end the hint. `tuto` is empty then, so each call is preceded by a check.
void TutorialNodeOB::OnFrame() {
    if (!tuto || !tuto->isShowing) return Object().SetActive(false);
    LayAround(tuto->Object());
    if (tuto->WaitsForSignal())
        waitedForSignal = true;
    else if (waitedForSignal && tuto->Object().IsActive())
        tuto->ShowMe();
    ShowUnlessHeldBack();
    if (tuto) tuto->UpdateByTutorial();
    if (tuto && forceStopAfterSecond) RunTimer();
}

void TutorialNodeOB::ShowUnlessHeldBack() {
    allGo->SetActive(!waitedForSignal && !GameHub::instance()->isGamePaused);
}

// `target` is a widget, or a thing in the battle. For a thing, the hole lies where the camera sees it.
// Without a collider the size of the thing isn't known, so there is no dark cover.
void TutorialNodeOB::LayAround(const engine::SceneObject& target) {
    engine::Canvas::LayoutNow();
    const auto box = target.Get<engine::Box>();
    const engine::Rect area = box ? box->AreaOnScreen() : AreaOfThing(target);
    // From the middle of the overlay to the middle of the control.
    atNode->SetOffset(Object().ToLocal(Vec3(area.Centre())).XY() - Get<engine::Box>()->Area().Centre());
    // The size of the hole. The division turns pixels into lengths on the overlay.
    const Vec2 open = area.width > 0 ? area.Size() / Object().Scale().x : kAreaWithoutWidth;
    for (engine::Box* part : {colliderUGUI.Get(), over.Get(), &onThing->Box()}) part->SetSize(open);
    onThing->Box().SetOffset(atNode->Offset());
    onThing->SetActive(!box);
    allCollider->SetActive(box || target.Get<engine::BoxCollider>());
}

void TutorialNodeOB::RunTimer() {
    const bool mustFade = engine::Time::Now() > timeStop - kHintFadeOut;
    if (mustFade && !playHideEffect) {
        playHideEffect = true;
        allGo->FadeTo(0, kHintFadeOut);
    }
    if (engine::Time::Now() <= timeStop) return;
    forceStopAfterSecond = false;
    NextClick();
}

void TutorialNodeOB::NextClick() {
    if (tuto) return tuto->EndShow();
    if (!IsActive()) return;  // the overlay has been freed
    int& step = GameHub::instance()->userData->tutorialStep;
    if (TutorialNode::SaveReached(step + 1, step, *ConfigManager::instance()->configTutorial())) {
        DTutorialManager::isTutorialPlay = false;
        ControlMapHelper::ZoomAfterTutorial();  // no effect: no screen reacts to this
    }
    DTutorialManager::FreeTutorialNodeOB(*this);
}

void TutorialNodeOB::OnPressThing() {
    if (tuto) tuto->OnPress();
}

void TutorialNodeOB::OnClickThing() {
    if (tuto) tuto->OnClick();
}

// A touch on the dark cover ends the hint as soon as the text "Touch to continue" is visible.
void TutorialNodeOB::OnClick() {
    if (tuto && lbTouchToContinue->IsActive()) NextClick();
}

}  // namespace Orvale
