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
constexpr float kFramePulseSeconds = 1.5f, kArrowSeconds = 4;
constexpr float kNarrowShape = 1.5802469f;  // width by height
constexpr float kTipScaleWhenNarrow = 0.8f;
constexpr float kTipWidthPerSign = 10, kWidestTip = 400;  // pixels
constexpr Vec2 kPlainTip{472, 90}, kTipInDialog{492, 73}, kAreaWithoutWidth{246, 81};
constexpr float kPlainTipText = 35, kSmallTipText = 23;  // pixels

// From the control to the middle of something that touches it with the corner or edge of this code: "TL",
// "B".
Vec2 WayToMiddle(std::string_view code, Vec2 size) {
    const Vec2 opposite = engine::PlaceOf(QZ2TutorialViewNew::SetPivot(code));
    return {(opposite.x - 0.5f) * size.x, (opposite.y - 0.5f) * size.y};
}

Vec2 CornerNamed(std::string_view letters) {
    const auto has = [&](char letter) { return letters.find(letter) != letters.npos; };
    return {has('L') ? 0 : has('R') ? 1 : 0.5f, has('B') ? 0 : has('T') ? 1 : 0.5f};
}

Vec2 Stretched(Vec2 way, Vec2 factor) { return {way.x * factor.x, way.y * factor.y}; }

// In pixels: all of its box collider, or just its place.
engine::Rect AreaOfThing(const engine::SceneObject& thing) {
    const auto camera = engine::Camera::Main();
    if (!camera) return {};
    const auto collider = thing.Get<engine::BoxCollider>();
    const Vec3 centre = collider ? collider->Centre() : Vec3{},
               half = collider ? collider->Size() / 2 : Vec3{};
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
    const auto signs = std::ranges::count_if(row.stringTip, [](char byte) { return (byte & 0xC0) != 0x80; });
    const float fitted = std::min(kTipWidthPerSign * static_cast<float>(signs), kWidestTip);
    const Vec2 size = style.isDecorated ? Vec2{fitted, kTipInDialog.y}
                      : style.hasDialog ? kTipInDialog
                                        : kPlainTip;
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
        ground->Object().SetActive(style.isDecorated && signs > 0);
    textBG->SetWidth(fitted + 30);
    textBGOutline->SetWidth(2 * fitted + 80);
}

// Unturned it points up.
void TutorialNodeOB::ShowArrow(const TutorialConfig& row, Vec2 factor) {
    spImange->SetActive(!row.image.empty());
    if (row.image.empty()) return;
    spImange->SetPicture("Icons/" + row.image);
    engine::Canvas::LayoutNow();
    const Vec2 way = Stretched(WayToMiddle(row.sideFinger, spImange->Box().Size()), factor);
    goImange->SetOffset(way);
    goImange->Object().SetLocalAngles(
        {0, 0, way == Vec2{} ? 0 : std::atan2(way.x, -way.y) * engine::kDegreesPerRadian});
}

void TutorialNodeOB::ShowDecorations(const TutorialConfig& row, bool isDecorated) {
    goTouch->Object().SetActive(isDecorated && row.isShowFinger == 1);
    spOutlineCircle->Object().SetActive(isDecorated && row.outline == 1);
    spOutlineRect->Object().SetActive(isDecorated && row.outline == 2);
    for (const auto& outline : {spOutlineCircle, spOutlineRect})
        outline->SetSize({static_cast<float>(row.outlineSizeX), static_cast<float>(row.outlineSizeY)});
}

void TutorialNodeOB::PulseFrame() {
    Tween::KillAllOf(over->Object());
    over->Object().SetLocalScale({1.6f, 1.6f, 1});
    Tween::Scale(over->Object(), Vec3::One(), kFramePulseSeconds).Ease(engine::Ease::OutCubic).Unscaled();
}

void TutorialNodeOB::AutoHideFinger() {
    if (GameHub::instance()->userData->tutorialStep != 1)
        Tween::Wait(*this, kArrowSeconds).Unscaled().OnEnd([this] { spImange->SetActive(false); });
}

// Each of these calls may end the hint, and with it `tuto`.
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

// A thing of the world lies where the camera sees it, and has a cover only if it has a collider.
void TutorialNodeOB::LayAround(const engine::SceneObject& target) {
    engine::Canvas::LayoutNow();
    const auto box = target.Get<engine::Box>();
    const engine::Rect area = box ? box->AreaOnScreen() : AreaOfThing(target);
    atNode->SetOffset(Object().ToLocal(Vec3(area.Centre())).XY() - Get<engine::Box>()->Area().Centre());
    const Vec2 open = area.width > 0 ? area.Size() / Object().Scale().x : kAreaWithoutWidth;
    for (engine::Box* part : {colliderUGUI.Get(), over.Get(), &onThing->Box()}) part->SetSize(open);
    onThing->Box().SetOffset(atNode->Offset());
    onThing->SetActive(!box);
    allCollider->SetActive(box || target.Get<engine::BoxCollider>());
}

void TutorialNodeOB::RunTimer() {
    if (engine::Time::Now() > timeStop - kHintFadeOut && !std::exchange(playHideEffect, true))
        allGo->FadeTo(0, kHintFadeOut);
    if (engine::Time::Now() <= timeStop) return;
    forceStopAfterSecond = false;
    NextClick();
}

void TutorialNodeOB::NextClick() {
    if (tuto) return tuto->EndShow();
    if (!IsActive()) return;  // it has been given back
    int& step = GameHub::instance()->userData->tutorialStep;
    if (TutorialNode::SaveReached(step + 1, step, *ConfigManager::instance()->configTutorial())) {
        DTutorialManager::isTutorialPlay = false;
        ControlMapHelper::ZoomAfterTutorial();
    }
    DTutorialManager::FreeTutorialNodeOB(*this);
}

void TutorialNodeOB::OnPressThing() {
    if (tuto) tuto->OnPress();
}

void TutorialNodeOB::OnClickThing() {
    if (tuto) tuto->OnClick();
}

void TutorialNodeOB::OnClick() {
    if (tuto && lbTouchToContinue->IsActive()) NextClick();
}

}  // namespace Orvale
