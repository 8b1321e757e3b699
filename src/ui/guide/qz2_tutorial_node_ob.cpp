#include "ui/guide/qz2_tutorial_node_ob.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/input/screen.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "ui/framework/view_manager.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

using engine::Rect;
using engine::Tween;
using engine::Vec2;
using RectTransformExtensions::WayInto;

DESCRIBE(QZ2TutorialNodeOB, AllGO, Mask, Colliders, Border, RectHand, Hand, BGTip, Tip, BGSubTip, SubTip,
         img_BlackMask, pointer, highlight)

namespace {

// Durations: the frame closes in, its colours turn once, the second tip rises, the hand and the tip appear,
// and the dimming changes.
constexpr float kBorderSeconds = 0.3f, kShimmerSeconds = 2, kSubTipSeconds = 2, kPointerSeconds = 0.15f;
constexpr float kDimSeconds = 0.25f;
constexpr float kPauseSeconds = 1;       // after an upgrade, until the usual dimming comes back
constexpr float kDim = 0.6f;             // how dark the screen around the control is; 1 is black
constexpr float kDimWhileRising = 0.3f;  // the same while an upgrade raises the gun's power
// Pixels at 1080 lines:
constexpr float kSubTipRise = 100;       // how far the second tip rises
constexpr float kTouchMarginOnMap = 80;  // how much larger than an icon of the map the area for its taps is
constexpr float kPastHand = 150;         // from the frame to the tip; the hand has its place between them
constexpr float kScreenEdge = 24;        // the least distance to the edge of the screen
constexpr Vec2 kUsualHandSize{96, 120};
constexpr Vec2 kLeastBorder{16, 16};  // how much larger than the control the frame is at least

// The direction from the control to the hand. Anything but a side means above.
Vec2 SideOf(RectTransformExtensions::AnchorPresets anchor) {
    using enum RectTransformExtensions::AnchorPresets;
    if (anchor == MiddleLeft) return {-1, 0};
    if (anchor == MiddleRight) return {1, 0};
    return {0, anchor == BottonCenter ? -1.0f : 1.0f};
}

Vec2 AtLeast(Vec2 size, Vec2 least) { return {std::max(size.x, least.x), std::max(size.y, least.y)}; }

}  // namespace

void QZ2TutorialNodeOB::OnDisable() {
    for (Tween* tween : {&BorderSquence, &shimmer, &SubTipTween, &dimming, &pointing}) tween->Kill();
}

void QZ2TutorialNodeOB::Surround(const QZ2TutorialNode& node, const Look& look) {
    IE_MoveMask.Stop();
    dimming.Kill();
    img_BlackMask->SetAlpha(look.dims ? kDim : 0);
    Tip->SetText(look.tip);
    SubTip->SetText("");
    const Vec2 hand = look.hand == Vec2{} ? kUsualHandSize : look.hand;
    SetupHandScale(hand.x, hand.y);
    // Without a chosen side, the node's offset for the hand is ignored.
    const bool hasSide = look.anchor != AnchorPresets::StretchAll;
    SetupHandPos(look.anchor, hasSide ? node.offsetRectHandPosition.XY() : Vec2{});

    targetTransform = node.Get<engine::Box>();
    OffsetMaskPosition = node.offsetMaskPosition.XY();
    givenSize = look.mask;
    offsetBorder = AtLeast(node.offsetBorder, kLeastBorder);
    offsetMaskSize = AtLeast(node.offsetMaskSize, offsetBorder);
    const bool isOnMap = GuiManager::instance()->CheckOnWorldMap();
    touchMargin = isOnMap ? kTouchMarginOnMap : 0;
    // On the map, and with no popup open, the control is an icon of the map.
    const bool isOnIcon =
        isOnMap && PimLibs::UI::ViewManager::GetInstance()->GetViewCount(ViewLayerType::Topmost) == 0;
    const bool isAboveOrBelow =
        look.anchor == AnchorPresets::TopCenter || look.anchor == AnchorPresets::BottonCenter;
    mayChangeSide = !isOnIcon && isAboveOrBelow;
    BorderSquence.Kill();
    pointing.Kill();
    // The hand and the tip stay invisible until the frame has closed in. GoWhereItHidesLeast then finds their
    // place.
    pointer->SetAlpha(0);
    // Places everything at once, because DoAnimBorder needs the final size of the frame.
    engine::Canvas::LayoutNow();
    OnLateFrame();
    engine::Canvas::LayoutNow();
    DoAnimBorder(Border->Box().Width(), Border->Box().Height(), kBorderSeconds);
}

void QZ2TutorialNodeOB::SetupHandPos(AnchorPresets anchor, Vec2 offset) {
    handSide = SideOf(anchor);
    handOffset = offset;
}

// The frame begins around the whole screen and shrinks to the given size around the control. Then the hand
// and the tip appear, and the colours of the frame begin to turn.
void QZ2TutorialNodeOB::DoAnimBorder(float width, float height, float duration) {
    BorderSquence.Kill();
    shimmer.Kill();
    Border->SetGradient(false);
    const auto closeIn = [this, screen = Get<engine::Box>()->Size(), end = Vec2{width, height}](float part) {
        Border->Box().SetSize(screen + (end - screen) * part);
        // At first, the frame is in the middle of the screen.
        const Vec2 fromControl = AllGO->Offset() * (part - 1);
        Border->Box().SetOffset(fromControl);
    };
    closeIn(0);
    BorderSquence = Tween::Run(*this, duration, closeIn).Ease(engine::Ease::Linear).Unscaled().OnEnd([this] {
        GoWhereItHidesLeast();
        pointing = pointer->FadeTo(1, kPointerSeconds).Unscaled();
        Border->SetGradient(true);
        shimmer =
            Tween::Run(*this, kShimmerSeconds, [this](float part) { Border->SetAngle(360 * part - 180); })
                .Ease(engine::Ease::Linear)
                .Loops(-1)
                .Unscaled();
    });
}

// ---- Each frame

void QZ2TutorialNodeOB::OnLateFrame() {
    BGTip->Object().SetActive(!Tip->Text().empty());
    if (targetTransform) Follow();
    PlaceHandAndTip();
    FloatSubTip();
    MarkPowerPanel();
}

Rect QZ2TutorialNodeOB::AreaOf(const engine::Box& box) const {
    const Rect shown = box.AreaOnScreen();
    const Vec2 centre = Get<engine::Box>()->Area().Centre();
    const auto onCanvas = [&](Vec2 point) { return Object().ToLocal(engine::Vec3(point)).XY() - centre; };
    return Rect::Between(onCanvas(shown.Corner()), onCanvas(shown.Corner() + shown.Size()));
}

// Keeps the hole and the frame on the control. The control's size can change, too, because its screen may
// still be opening with an animation.
void QZ2TutorialNodeOB::Follow() {
    const Rect target = AreaOf(*targetTransform);
    const Vec2 size{givenSize.x != 0 ? givenSize.x : target.width,
                    givenSize.y != 0 ? givenSize.y : target.height};
    AllGO->SetOffset(target.Centre() + OffsetMaskPosition);
    Mask->SetSize(size + offsetMaskSize);
    Colliders->SetSize(size + Vec2{touchMargin, touchMargin});
    if (!BorderSquence.IsRunning()) Border->Box().SetSize(size + offsetBorder);
}

// Places the hand beside the frame on the side `handSide`, and the tip beyond the hand. If the tip would
// leave the screen there, both go to the opposite side. All places are counted from the centre of the
// control.
void QZ2TutorialNodeOB::PlaceHandAndTip() {
    const Vec2 screen = Get<engine::Box>()->Size();
    const Rect room =
        Rect::Between(screen * -0.5f, screen * 0.5f).Grown(-kScreenEdge).Moved(AllGO->Offset() * -1);
    const Vec2 frame = (Mask->Size() - offsetMaskSize + offsetBorder) / 2;
    const float toFrame = handSide.x != 0 ? frame.x : frame.y;
    const Vec2 tip = BGTip->Object().IsActiveSelf() ? BGTip->Size() : Vec2{};
    const float tipLength = handSide.x != 0 ? tip.x : tip.y;
    // Without a hand, a small gap is enough.
    const float tipDistance = RectHand->Object().IsActiveSelf() ? kPastHand : kScreenEdge;
    const Vec2 farEnd = handSide * (toFrame + tipDistance + tipLength);
    // Points back to the control if the tip would leave the screen.
    const Vec2 wayBack = WayInto({farEnd.x, farEnd.y, 0, 0}, room);
    const bool isOffScreen = Dot(wayBack, handSide) < 0;
    const float turn = isOffScreen ? -1.0f : 1.0f;
    const Vec2 side = handSide * turn;

    // The picture shows a hand that points down, as it has to above the control. On the other sides, the hand
    // is turned, and on the right also mirrored.
    RectHand->SetOffset(side * toFrame + handOffset * turn);
    RectHand->Object().SetLocalAngles({0, 0, side.y < 0 ? 180 : -90 * side.x});
    RectHand->Object().SetLocalScale({side.x > 0 ? -1.0f : 1.0f, 1, 1});
    const Vec2 centre = side * (toFrame + std::abs(Dot(handOffset, side)) + tipDistance + tipLength / 2);
    BGTip->SetOffset(centre + WayInto(Rect::Between(centre - tip / 2, centre + tip / 2), room));
}

// Tries all four sides of the control, and keeps the one where the hand covers the least.
void QZ2TutorialNodeOB::GoWhereItHidesLeast() {
    if (!mayChangeSide || !targetTransform) return;
    Vec2 best = handSide;
    float leastHidden = std::numeric_limits<float>::infinity();
    for (const Vec2 side : {handSide, handSide * -1, Vec2{1, 0}, Vec2{-1, 0}}) {
        handSide = side;
        PlaceHandAndTip();
        engine::Canvas::LayoutNow();
        const float hidden = HiddenByHand();
        if (hidden >= leastHidden) continue;
        best = side;
        leastHidden = hidden;
    }
    handSide = best;
    PlaceHandAndTip();
}

// How many pixels of texts and pictures the hand covers on the control's screen.
float QZ2TutorialNodeOB::HiddenByHand() const {
    constexpr float kLargest = 0.1f;  // part of the screen; larger pictures are backgrounds and don't count
    // Pixels of other buttons count less, because the player can't press these buttons now anyway.
    constexpr float kWeightOfButton = 0.25f;
    const engine::SceneObject* screen = nullptr;  // the outermost canvas around the control
    for (const auto* above = &targetTransform->Object(); above; above = above->Parent())
        if (above->Get<engine::Canvas>()) screen = above;
    const Rect hand = Hand->AreaOnScreen();
    float hidden = 0;
    const auto add = [&](const engine::Widget& widget, const Rect& part) {
        const auto onScreen = [&](Vec2 point) { return widget.Object().ToWorld(engine::Vec3(point)).XY(); };
        const Rect area = Rect::Between(onScreen(part.Corner()), onScreen(part.Corner() + part.Size()));
        const Vec2 covered = hand.Common(area).Size(), whole = engine::Screen::Size();
        const bool isBackground = area.width * area.height >= kLargest * whole.x * whole.y;
        if (isBackground) return;
        const bool isOnButton = static_cast<bool>(widget.Object().GetAbove<engine::Button>());
        hidden += covered.x * covered.y * (isOnButton ? kWeightOfButton : 1);
    };
    for (const auto& text : screen->GetAllBelow<engine::TextWidget>()) add(*text, text->PaintedArea());
    for (const auto& image : screen->GetAllBelow<engine::Image>())
        if (image->ShownPicture()) add(*image, image->Box().Area());
    return hidden;
}

// The second tip starts at the first one, rises and disappears.
void QZ2TutorialNodeOB::FloatSubTip() {
    const bool hasText = !SubTip->Text().empty();
    BGSubTip->Object().SetActive(hasText);
    if (!hasText || SubTipTween.IsRunning()) return;
    BGSubTip->SetOffset(BGTip->Offset());
    SubTipTween =
        BGSubTip->SlideTo(BGTip->Offset() + Vec2{0, kSubTipRise}, kSubTipSeconds).Unscaled().OnEnd([this] {
            SubTip->SetText("");
        });
}

// ---- While a gun is upgraded

// While the effect of an upgrade plays, a second frame shows the player where the gun's power rises.
void QZ2TutorialNodeOB::MarkPowerPanel() {
    const auto& shop = WeaponShopView::Instance;
    const bool isRising = shop && shop->IsActive() && !shop->doneUpgrade;
    highlight->Object().SetActive(isRising);
    if (!isRising) return;
    const Rect panel = AreaOf(*shop->_powerPanel);
    highlight->SetOffset(panel.Centre());
    highlight->SetSize(panel.Size() + kLeastBorder);
}

// Moves nothing: it makes the dimming weaker until the player pauses.
void QZ2TutorialNodeOB::WeaponShopViewMoveMask() {
    IE_MoveMask.Stop();
    IE_MoveMask = StartRoutine(MoveMask());
}

// While the player upgrades a gun, the dimming is weaker. The usual dimming comes back only when he pauses.
// Otherwise the whole screen would flash with each level that he buys.
engine::Routine<> QZ2TutorialNodeOB::MoveMask() {
    DimTo(kDimWhileRising);
    do co_await engine::NextFrame();
    while (WeaponShopView::Instance && !WeaponShopView::Instance->doneUpgrade);
    co_await engine::RealSeconds(kPauseSeconds);
    DimTo(kDim);
}

void QZ2TutorialNodeOB::DimTo(float alpha) {
    dimming.Kill();
    dimming = img_BlackMask->FadeTo(alpha, kDimSeconds).Unscaled();
}

}  // namespace Orvale
