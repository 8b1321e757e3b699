#pragma once

#include "engine/ui/text_field.h"
#include "ui/gui_controller.h"

namespace Orvale {

// For developers: sets the player's health and money in a battle. In live builds it changes nothing.
class GuiPlayerSettingEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BtnOKOnClick();  // a field that holds no number leaves its value
    void BtnImmortal();

    engine::Ref<engine::TextField> MaxHPInputField, PayMoneyInputField, GameMoneyInputField;
};

// Brings that dialog up. There is no button for it.
class GuiPlayerSettingController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<GuiPlayerSettingEvent> guiEvent;
};

}  // namespace Orvale
