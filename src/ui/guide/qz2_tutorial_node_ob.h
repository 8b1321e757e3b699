#pragma once

#include <string>

#include "engine/ui/canvas_group.h"
#include "engine/ui/gradient_border.h"
#include "engine/ui/widgets.h"
#include "ui/rect_transform_extensions.h"

namespace Orvale {

class QZ2TutorialNode;

// The spotlight shows the player a control that he has to click. The screen is dimmed and takes no touches,
// except in a hole over the control. A frame closes in on the hole, and a hand and a tip are beside it. The
// spotlight follows the control, and its animations run in real time, so it also works while the game's time
// stands still. QZ2TutorialViewNew shows and hides it.
class QZ2TutorialNodeOB : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using AnchorPresets = RectTransformExtensions::AnchorPresets;

    struct Look {
        std::string tip = {};
        // The side of the control on which the hand is. StretchAll and other values that name no side mean
        // above. With TopCenter and BottonCenter, the hand may go to another side where it covers less of the
        // screen. Beside an icon of the map, the hand always stays on the chosen side.
        AnchorPresets anchor = AnchorPresets::StretchAll;
        engine::Vec2 mask = {};  // the size of the hole; a width or height of 0 is that of the control
        engine::Vec2 hand = {};  // the size of the hand; 0 in both is the usual size
        bool dims = true;        // whether the rest of the screen becomes darker
    };
    void Surround(const QZ2TutorialNode& node, const Look& look);  // moves the spotlight to another control

    // Chooses the side for the hand. `offset` moves the hand away from its usual place there.
    void SetupHandPos(AnchorPresets anchor, engine::Vec2 offset);
    // Despite its name, this sets the size of the hand.
    void SetupHandScale(float width, float height) { Hand->SetSize({width, height}); }
    void DoAnimBorder(float width, float height, float duration);  // the frame closes in to this size
    void WeaponShopViewMoveMask();  // dims the screen only half as much while the player upgrades a gun

    // `SubTip` is a second text, which rises and disappears. At present no code sets this text.
    engine::Ref<engine::Label> Tip, SubTip;
    engine::Ref<engine::Box> Mask;       // invisible; only its size is used, to place the hand
    engine::Ref<engine::Box> Colliders;  // the hole for touches
    // `RectHand` is the place of the hand, `Hand` its picture, and `BGTip` the background of the tip.
    engine::Ref<engine::Box> RectHand, Hand, BGTip;
    engine::Ref<engine::GradientBorder> Border;  // the frame; the screen is not dimmed inside it

private:
    void OnLateFrame() override;
    void OnDisable() override;
    engine::Routine<> MoveMask();  // moves nothing: see WeaponShopViewMoveMask
    void DimTo(float alpha);
    void Follow();
    void PlaceHandAndTip();
    void GoWhereItHidesLeast();  // moves the hand to the side where it covers the least
    float HiddenByHand() const;  // in pixels
    void FloatSubTip();
    void MarkPowerPanel();                              // shows or hides `highlight`
    engine::Rect AreaOf(const engine::Box& box) const;  // the place of `box`, from the middle of this canvas

    engine::Ref<engine::Box> AllGO;             // contains all parts, and is centred on the control
    engine::Ref<engine::Box> BGSubTip;          // the background of the second tip
    engine::Ref<engine::Box> highlight;         // a frame around the gun's power while an upgrade raises it
    engine::Ref<engine::CutOut> img_BlackMask;  // dims the screen around the frame
    engine::Ref<engine::CanvasGroup> pointer;   // the hand and the tip

    engine::Ref<engine::Box> targetTransform;   // the control
    engine::Vec2 OffsetMaskPosition;            // from the control to the hole
    engine::Vec2 handSide, handOffset;          // `handSide` is (0, 1) above the control, (-1, 0) left of it
    engine::Vec2 givenSize;                     // Look::mask
    engine::Vec2 offsetMaskSize, offsetBorder;  // how much larger than the control `Mask` and `Border` are
    float touchMargin = 0;                      // how much larger than the control the area for touches is
    bool mayChangeSide = false;  // whether the hand may go to the side where it covers the least
    engine::Tween BorderSquence, shimmer, SubTipTween, dimming, pointing;
    engine::RoutineHandle IE_MoveMask;  // the routine MoveMask
};

}  // namespace Orvale
