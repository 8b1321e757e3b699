#pragma once

#include "engine/ui/box.h"
#include "game/records/custom_buttons_data.h"

namespace Orvale {

// Places the controls of a battle as the player has chosen. There are two sets of these controls: those of
// the HUD, and their copies on the settings screen where he moves them.
//
// The screen has an area to aim in and an area to fire in, left and right. All buttons are children
// of the fire area, even BtnChangeGun, which lies on the other side of the screen. The position of
// BtnChangeGun is counted from the lower corner there, and those of the other buttons from the lower corner
// on the fire area's side. So a layout can be mirrored, and fits screens of any width.
struct ButtonLayout {
    using Data = CustomButtonsData::CustomButtonsDataStruct;

    void Apply(const Data& layout) const;
    void ReadInto(Data& layout) const;      // takes over where the player has moved the buttons
    static void SwitchSides(Data& layout);  // mirrors the layout
    // Places any other box in the fire area. `isWithFire` chooses the edge of the screen beside the fire
    // button, or the opposite edge. `height` is the place on this edge, from 0 at the bottom to 1, and
    // `position` is the distance from there.
    static void Place(engine::Box& box, const Data& layout, bool isWithFire, float height,
                      engine::Vec2 position);

    engine::Box &FireArea, &AimArea, &BtnFire, &BtnReload, &BtnChangeGun, &BtnAimDownSights;
};

}  // namespace Orvale
