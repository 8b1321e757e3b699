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

constexpr float kBorderSeconds = 0.3f, kShimmerSeconds = 2, kSubTipSeconds = 2, kPointerSeconds = 0.15f;
constexpr float kDimSeconds = 0.25f, kPauseSeconds = 1;
constexpr float kDim = 0.6f, kDimWhileRising = 0.3f;  // how much of the screen around the hint is hidden
constexpr float kSubTipRise = 100, kTouchMarginOnMap = 80;  // pixels at 1080 lines
constexpr float kPastHand = 150, kScreenEdge = 24;          // pixels at 1080 lines
constexpr Vec2 kUsualHandSize{96, 120};
constexpr Vec2 kLeastBorder{16, 16};  // the frame never lies on the control itself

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
    SetupHandPos(look.anchor,
                 look.anchor == AnchorPresets::StretchAll ? Vec2{} : node.offsetRectHandPosition.XY());

    targetTransform = node.Get<engine::Box>();
    OffsetMaskPosition = node.offsetMaskPosition.XY();
    givenSize = look.mask;
    offsetBorder = AtLeast(node.offsetBorder, kLeastBorder);
    offsetMaskSize = AtLeast(node.offsetMaskSize, offsetBorder);
    const bool isOnMap = GuiManager::instance()->CheckOnWorldMap();
    touchMargin = isOnMap ? kTouchMarginOnMap : 0;
    const bool isOnIcon =
        isOnMap && PimLibs::UI::ViewManager::GetInstance()->GetViewCount(ViewLayerType::Topmost) == 0;
    mayChangeSide =
        !isOnIcon && (look.anchor == AnchorPresets::TopCenter || look.anchor == AnchorPresets::BottonCenter);
    BorderSquence.Kill();
    pointing.Kill();
    pointer->SetAlpha(0);  // until the frame has closed in, and it is known where they hide least
    engine::Canvas::LayoutNow();
    OnLateFrame();
    engine::Canvas::LayoutNow();
    DoAnimBorder(Border->Box().Width(), Border->Box().Height(), kBorderSeconds);
}

void QZ2TutorialNodeOB::SetupHandPos(AnchorPresets anchor, Vec2 offset) {
    handSide = SideOf(anchor);
    handOffset = offset;
}

void QZ2TutorialNodeOB::DoAnimBorder(float width, float height, float duration) {
    BorderSquence.Kill();
    shimmer.Kill();
    Border->SetGradient(false);
    const auto closeIn = [this, wide = Get<engine::Box>()->Size(), end = Vec2{width, height}](float part) {
        Border->Box().SetSize(wide + (end - wide) * part);
        Border->Box().SetOffset(AllGO->Offset() * (part - 1));
    };
    closeIn(0);
    BorderSquence = Tween::Run(*this, duration, closeIn).Ease(engine::Ease::Linear).Unscaled().OnEnd([this] {
        GoWhereItHidesLeast();  // its screen may have grown meanwhile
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

// Also in size: the control's screen may still be growing.
void QZ2TutorialNodeOB::Follow() {
    const Rect target = AreaOf(*targetTransform);
    const Vec2 size{givenSize.x != 0 ? givenSize.x : target.width,
                    givenSize.y != 0 ? givenSize.y : target.height};
    AllGO->SetOffset(target.Centre() + OffsetMaskPosition);
    Mask->SetSize(size + offsetMaskSize);
    Colliders->SetSize(size + Vec2{touchMargin, touchMargin});
    if (!BorderSquence.IsRunning()) Border->Box().SetSize(size + offsetBorder);
}

// They change sides where the screen ends.
void QZ2TutorialNodeOB::PlaceHandAndTip() {
    const Vec2 screen = Get<engine::Box>()->Size();
    const Rect room =
        Rect::Between(screen * -0.5f, screen * 0.5f).Grown(-kScreenEdge).Moved(AllGO->Offset() * -1);
    const Vec2 frame = (Mask->Size() - offsetMaskSize + offsetBorder) / 2;
    const float toFrame = handSide.x != 0 ? frame.x : frame.y;
    const Vec2 tip = BGTip->Object().IsActiveSelf() ? BGTip->Size() : Vec2{};
    const float tipLength = handSide.x != 0 ? tip.x : tip.y;
    const float tipDistance = RectHand->Object().IsActiveSelf() ? kPastHand : kScreenEdge;
    const Vec2 farEnd = handSide * (toFrame + tipDistance + tipLength);
    const Vec2 outside = WayInto({farEnd.x, farEnd.y, 0, 0}, room);
    const float turn = Dot(outside, handSide) < 0 ? -1.0f : 1.0f;
    const Vec2 side = handSide * turn;

    RectHand->SetOffset(side * toFrame + handOffset * turn);
    RectHand->Object().SetLocalAngles({0, 0, side.y < 0 ? 180 : -90 * side.x});
    RectHand->Object().SetLocalScale({side.x > 0 ? -1.0f : 1.0f, 1, 1});
    const Vec2 centre = side * (toFrame + std::abs(Dot(handOffset, side)) + tipDistance + tipLength / 2);
    BGTip->SetOffset(centre + WayInto(Rect::Between(centre - tip / 2, centre + tip / 2), room));
}

void QZ2TutorialNodeOB::GoWhereItHidesLeast() {
    if (!mayChangeSide || !targetTransform) return;
    Vec2 best = handSide;
    float least = std::numeric_limits<float>::infinity();
    for (const Vec2 side : {handSide, handSide * -1, Vec2{1, 0}, Vec2{-1, 0}}) {
        handSide = side;
        PlaceHandAndTip();
        engine::Canvas::LayoutNow();
        const float hidden = HiddenByHand();
        if (hidden < least) best = side;
        least = std::min(least, hidden);
    }
    handSide = best;
    PlaceHandAndTip();
}

// In pixels, of the control's own screen: what is there to read and to look at.
float QZ2TutorialNodeOB::HiddenByHand() const {
    constexpr float kSmall = 0.1f;      // of the screen: larger pictures are backdrops
    constexpr float kOnButton = 0.25f;  // its share that counts: during a hint no other button can be pressed
    const engine::SceneObject* screen = nullptr;
    for (const auto* above = &targetTransform->Object(); above; above = above->Parent())
        if (above->Get<engine::Canvas>()) screen = above;
    const Rect hand = Hand->AreaOnScreen();
    float hidden = 0;
    const auto count = [&](const engine::Widget& widget, const Rect& part) {
        const auto onScreen = [&](Vec2 point) { return widget.Object().ToWorld(engine::Vec3(point)).XY(); };
        const Rect area = Rect::Between(onScreen(part.Corner()), onScreen(part.Corner() + part.Size()));
        const Vec2 common = hand.Common(area).Size(), whole = engine::Screen::Size();
        if (area.width * area.height < kSmall * whole.x * whole.y)
            hidden += common.x * common.y * (widget.Object().GetAbove<engine::Button>() ? kOnButton : 1);
    };
    for (const auto& text : screen->GetAllBelow<engine::TextWidget>()) count(*text, text->PaintedArea());
    for (const auto& image : screen->GetAllBelow<engine::Image>())
        if (image->ShownPicture()) count(*image, image->Box().Area());
    return hidden;
}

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

void QZ2TutorialNodeOB::MarkPowerPanel() {
    const auto& shop = WeaponShopView::Instance;
    const bool isRising = shop && shop->IsActive() && !shop->doneUpgrade;
    highlight->Object().SetActive(isRising);
    if (!isRising) return;
    const Rect panel = AreaOf(*shop->_powerPanel);
    highlight->SetOffset(panel.Centre());
    highlight->SetSize(panel.Size() + kLeastBorder);
}

void QZ2TutorialNodeOB::WeaponShopViewMoveMask() {
    IE_MoveMask.Stop();
    IE_MoveMask = StartRoutine(MoveMask());
}

// While the player upgrades a gun the dimming is weaker. It comes back only when he pauses, or the whole
// screen would flash with each level that he buys.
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
