#include "ui/screens/hud/button_layout.h"

#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Vec2;

namespace {

void Stretch(engine::Box& area, Vec2 anchorsMin, Vec2 anchorsMax, Vec2 offsetMin, Vec2 offsetMax) {
    area.SetAnchor({anchorsMin, anchorsMax});
    area.SetPivot({});
    area.SetOffset(offsetMin);
    area.SetSize(offsetMax - offsetMin);
}

}  // namespace

// The box is anchored to the left or right edge of the screen. But its parent is the fire area, so the place
// of the edge has to be given as a part of this area's width.
void ButtonLayout::Place(engine::Box& box, const Data& layout, bool isWithFire, float height, Vec2 position) {
    constexpr float kLeastWidth = 0.1f;  // prevents a division by 0
    const bool isFireOnRight = layout.IsAimLeft;
    const float edge = isWithFire == isFireOnRight ? 1 : 0;  // of the screen: 0 is left, 1 is right
    const float width = std::max(layout.FireAreaAnchorsMax.x - layout.FireAreaAnchorsMin.x, kLeastWidth);
    const Vec2 point{(edge - layout.FireAreaAnchorsMin.x) / width, height};
    box.SetAnchor({point, point});
    box.SetOffset(position);
}

void ButtonLayout::Apply(const Data& layout) const {
    Stretch(FireArea, layout.FireAreaAnchorsMin, layout.FireAreaAnchorsMax, layout.FireAreaOffsetMin,
            layout.FireAreaOffsetMax);
    Stretch(AimArea, layout.AimAreaAnchorsMin, layout.AimAreaAnchorsMax, layout.AimAreaOffsetMin,
            layout.AimAreaOffsetMax);
    constexpr float kBottom = 0;
    Place(BtnFire, layout, /*isWithFire=*/true, kBottom, layout.BtnFirePos);
    Place(BtnReload, layout, /*isWithFire=*/true, kBottom, layout.BtnReloadPos);
    Place(BtnAimDownSights, layout, /*isWithFire=*/true, kBottom, layout.BtnAimDownSightsPos);
    Place(BtnChangeGun, layout, /*isWithFire=*/false, kBottom, layout.BtnChangeGunPos);
    const float flip = layout.IsAimLeft ? 1.0f : -1.0f;  // on the left side, the fire button is mirrored
    BtnFire.Object().SetLocalScale({flip, 1, 1});
}

void ButtonLayout::ReadInto(Data& layout) const {
    layout.BtnFirePos = BtnFire.Offset();
    layout.BtnReloadPos = BtnReload.Offset();
    layout.BtnChangeGunPos = BtnChangeGun.Offset();
    layout.BtnAimDownSightsPos = BtnAimDownSights.Offset();
}

void ButtonLayout::SwitchSides(Data& layout) {
    layout.IsAimLeft = !layout.IsAimLeft;
    // Each area has one half of the screen. These are their left edges, as parts of the screen's width.
    const float fireLeft = layout.IsAimLeft ? 0.5f : 0, aimLeft = 0.5f - fireLeft;
    layout.FireAreaAnchorsMin = {fireLeft, 0};
    layout.FireAreaAnchorsMax = {fireLeft + 0.5f, 1};
    layout.AimAreaAnchorsMin = {aimLeft, 0};
    layout.AimAreaAnchorsMax = {aimLeft + 0.5f, 1};
    // `BtnAimPos` is only for the settings screen, where a mark shows the area to aim in.
    for (Vec2* position : {&layout.BtnFirePos, &layout.BtnReloadPos, &layout.BtnChangeGunPos,
                           &layout.BtnAimDownSightsPos, &layout.BtnAimPos})
        position->x = -position->x;
}

}  // namespace Orvale
