#pragma once

#include <vector>

#include "ui/screens/hud/button_layout.h"

namespace Orvale {

// A small picture of how the battle's controls lie.
class CustomButtonsMiniView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(ButtonLayout::Data layout);

    engine::Ref<engine::Box> MyRect, FireArea, AimArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights,
        BtnAim;
    std::vector<engine::Ref<engine::SceneObject>> RectFlips;  // that face the aiming side

private:
    void OnEnable() override;
};

}  // namespace Orvale
