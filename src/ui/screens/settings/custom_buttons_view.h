#pragma once

#include <optional>

#include "ui/screens/hud/button_layout.h"
#include "ui/view.h"

namespace Orvale {

// The player drags the battle's buttons to where he wants them. What he has not saved is gone when it closes.
class CustomButtonsView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;

private:
    void OnLateFrame() override;
    ButtonLayout Controls() const {
        return {*FireArea, *AimArea, *BtnFire, *BtnReload, *BtnChangeGun, *BtnAimDownSights};
    }
    void Apply(const ButtonLayout::Data& layout);
    void OnSwitchSideClick();
    void OnButtonCloseClick();
    void OnResetClick();
    void OnSaveClick();
    void Reset();

    engine::Ref<engine::Box> FireArea, AimArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights;
    engine::Ref<engine::Box> BtnAim;  // only tells of the aiming side: a battle has no such button
    engine::Ref<engine::SceneObject> BG;
    std::optional<bool> isHUBShowing;  // when it opened; none while it is closed
    ButtonLayout::Data saved;
};

}  // namespace Orvale
