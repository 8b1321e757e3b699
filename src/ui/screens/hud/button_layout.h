#pragma once

#include "engine/ui/box.h"
#include "game/records/custom_buttons_data.h"

namespace Orvale {

// The controls that a layout places: those of the battle, or their likenesses on the screen that arranges
// them. The buttons lie in the fire area. Their positions count from a lower corner of the screen, the gun's
// from the one opposite to the others, so a mirrored layout fits screens of any width.
struct ButtonLayout {
    using Data = CustomButtonsData::CustomButtonsDataStruct;

    void Apply(const Data& layout) const;
    void ReadInto(Data& layout) const;
    static void SwitchSides(Data& layout);
    // For more in the fire area: on the fire button's side or the other, at a share of the screen's height.
    static void Place(engine::Box& box, const Data& layout, bool isWithFire, float height,
                      engine::Vec2 position);

    engine::Box &FireArea, &AimArea, &BtnFire, &BtnReload, &BtnChangeGun, &BtnAimDownSights;
};

}  // namespace Orvale
