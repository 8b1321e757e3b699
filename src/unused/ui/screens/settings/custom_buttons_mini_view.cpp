/*
 * Draws the stored button layout in miniature. Its lengths are shrunk to the box, ButtonLayout
 * places six of the parts, and the aim button and the mirroring follow separately.
 */
#include "unused/ui/screens/settings/custom_buttons_mini_view.h"

#include <algorithm>

#include "engine/ui/canvas.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(CustomButtonsMiniView, MyRect, FireArea, AimArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights,
         BtnAim, RectFlips)

void CustomButtonsMiniView::OnEnable() { SetData(GameHub::instance()->userData->CBDCurrent); }

// Taken by value, so the scaling below leaves the user's stored layout as it is.
void CustomButtonsMiniView::SetData(ButtonLayout::Data layout) {
    constexpr engine::Vec2 kDesignScreen{1920, 1080};
    // Has to come before the widths are read, or MyRect could still report an outdated size.
    engine::Canvas::LayoutNow();
    // The smaller ratio fits both ways: a box of 480 by 300 gives 0.25 rather than 0.278, so 400
    // becomes 100.
    const float scale = std::min(MyRect->Width() / kDesignScreen.x, MyRect->Height() / kDesignScreen.y);
    for (engine::Vec2* length :
         {&layout.FireAreaOffsetMin, &layout.FireAreaOffsetMax, &layout.BtnFirePos, &layout.BtnReloadPos,
          &layout.BtnChangeGunPos, &layout.BtnAimDownSightsPos, &layout.BtnAimPos})
        *length = *length * scale;
    ButtonLayout{*FireArea, *AimArea, *BtnFire, *BtnReload, *BtnChangeGun, *BtnAimDownSights}.Apply(layout);
    BtnAim->SetOffset(layout.BtnAimPos);
    const engine::Vec3 facing{layout.IsAimLeft ? 1.0f : -1.0f, 1, 1};
    for (const auto& button : {BtnChangeGun, BtnAim}) button->Object().SetLocalScale(facing);
    for (const auto& object : RectFlips) object->SetLocalScale(facing);
}

}  // namespace Orvale
