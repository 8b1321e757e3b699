#pragma once

#include <optional>

#include "ui/screens/hud/button_layout.h"
#include "ui/view.h"

namespace Orvale {

// On this screen, the player drags the buttons of the battle to where he wants them. Changes that he has not
// saved are lost when the screen closes.
class CustomButtonsView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;

private:
    void OnLateFrame() override;
    // The things that can be dragged: likenesses of the battle's buttons.
    ButtonLayout Controls() const {
        return {*FireArea, *AimArea, *BtnFire, *BtnReload, *BtnChangeGun, *BtnAimDownSights};
    }
    void Apply(const ButtonLayout::Data& layout);  // moves the likenesses
    void OnSwitchSideClick();                      // swaps the sides for firing and aiming
    void OnButtonCloseClick();
    void OnResetClick();
    void OnSaveClick();
    void Reset();  // restores the normal layout, and saves it at once

    engine::Ref<engine::Box> FireArea, AimArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights;
    engine::Ref<engine::Box> BtnAim;      // only marks the side for aiming: a battle has no such button
    engine::Ref<engine::SceneObject> BG;  // covers the map; over a paused battle it is off
    // Whether the map's top bar (Top_HUDView) was visible before this screen hid it. Empty while the screen
    // is closed.
    std::optional<bool> isHUBShowing;
    ButtonLayout::Data saved;  // the layout that was saved last
};

}  // namespace Orvale
