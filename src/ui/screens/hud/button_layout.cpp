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

void ButtonLayout::Place(engine::Box& box, const Data& layout, bool isWithFire, float height, Vec2 position) {
    const float edge = isWithFire == layout.IsAimLeft ? 1 : 0;  // of the screen
    const float width = std::max(layout.FireAreaAnchorsMax.x - layout.FireAreaAnchorsMin.x, 0.1f);
    const Vec2 point{(edge - layout.FireAreaAnchorsMin.x) / width, height};
    box.SetAnchor({point, point});
    box.SetOffset(position);
}

void ButtonLayout::Apply(const Data& layout) const {
    Stretch(FireArea, layout.FireAreaAnchorsMin, layout.FireAreaAnchorsMax, layout.FireAreaOffsetMin,
            layout.FireAreaOffsetMax);
    Stretch(AimArea, layout.AimAreaAnchorsMin, layout.AimAreaAnchorsMax, layout.AimAreaOffsetMin,
            layout.AimAreaOffsetMax);
    Place(BtnFire, layout, true, 0, layout.BtnFirePos);
    Place(BtnReload, layout, true, 0, layout.BtnReloadPos);
    Place(BtnAimDownSights, layout, true, 0, layout.BtnAimDownSightsPos);
    Place(BtnChangeGun, layout, false, 0, layout.BtnChangeGunPos);
    BtnFire.Object().SetLocalScale({layout.IsAimLeft ? 1.0f : -1.0f, 1, 1});
}

void ButtonLayout::ReadInto(Data& layout) const {
    layout.BtnFirePos = BtnFire.Offset();
    layout.BtnReloadPos = BtnReload.Offset();
    layout.BtnChangeGunPos = BtnChangeGun.Offset();
    layout.BtnAimDownSightsPos = BtnAimDownSights.Offset();
}

void ButtonLayout::SwitchSides(Data& layout) {
    layout.IsAimLeft = !layout.IsAimLeft;
    const float fire = layout.IsAimLeft ? 0.5f : 0, aim = 0.5f - fire;
    layout.FireAreaAnchorsMin = {fire, 0};
    layout.FireAreaAnchorsMax = {fire + 0.5f, 1};
    layout.AimAreaAnchorsMin = {aim, 0};
    layout.AimAreaAnchorsMax = {aim + 0.5f, 1};
    for (Vec2* position : {&layout.BtnFirePos, &layout.BtnReloadPos, &layout.BtnChangeGunPos,
                           &layout.BtnAimDownSightsPos, &layout.BtnAimPos})
        position->x = -position->x;
}

}  // namespace Orvale
