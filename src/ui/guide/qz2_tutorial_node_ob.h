#pragma once

#include <string>

#include "engine/ui/canvas_group.h"
#include "engine/ui/gradient_border.h"
#include "engine/ui/widgets.h"
#include "ui/rect_transform_extensions.h"

namespace Orvale {

class QZ2TutorialNode;

// The spotlight: all is dimmed and takes no touches but for a hole over one control, which it follows. A
// frame closes in on the hole, and a hand and a tip stand beside it. It moves in real time, so it works while
// the game stands still. A QZ2TutorialViewNew shows it.
class QZ2TutorialNodeOB : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using AnchorPresets = RectTransformExtensions::AnchorPresets;

    struct Look {
        std::string tip = {};
        // The side of the control on which the hand is: above, if this names none. From TopCenter and
        // BottonCenter the hand goes on to the side where it hides least, except on the map.
        AnchorPresets anchor = AnchorPresets::StretchAll;
        engine::Vec2 mask = {};  // 0: the control's own width or height
        engine::Vec2 hand = {};  // both 0: the usual size
        bool dims = true;
    };
    void Surround(const QZ2TutorialNode& node, const Look& look);  // nothing is left of the last time

    void SetupHandPos(AnchorPresets anchor, engine::Vec2 offset);
    void SetupHandScale(float width, float height) { Hand->SetSize({width, height}); }
    void DoAnimBorder(float width, float height, float duration);
    void WeaponShopViewMoveMask();  // half the dimming while guns are upgraded

    engine::Ref<engine::Label> Tip, SubTip;  // the second one floats up and goes
    engine::Ref<engine::Box> Mask;           // beyond it the dimming is full
    engine::Ref<engine::Box> Colliders;      // touches get through here
    engine::Ref<engine::Box> RectHand, Hand, BGTip;
    engine::Ref<engine::GradientBorder> Border;

private:
    void OnLateFrame() override;
    void OnDisable() override;
    engine::Routine<> MoveMask();
    void DimTo(float alpha);
    void Follow();
    void PlaceHandAndTip();
    void GoWhereItHidesLeast();
    float HiddenByHand() const;
    void FloatSubTip();
    void MarkPowerPanel();
    engine::Rect AreaOf(const engine::Box& box) const;  // on this canvas

    engine::Ref<engine::Box> AllGO, BGSubTip, highlight;
    engine::Ref<engine::CutOut> img_BlackMask;
    engine::Ref<engine::CanvasGroup> pointer;  // the hand and the tip

    engine::Ref<engine::Box> targetTransform;
    engine::Vec2 OffsetMaskPosition, handSide, handOffset;
    engine::Vec2 givenSize, offsetMaskSize, offsetBorder;
    float touchMargin = 0;
    bool mayChangeSide = false;
    engine::Tween BorderSquence, shimmer, SubTipTween, dimming, pointing;
    engine::RoutineHandle IE_MoveMask;
};

}  // namespace Orvale
