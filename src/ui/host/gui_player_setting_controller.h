#pragma once

#include "engine/ui/text_field.h"
#include "ui/gui_controller.h"

namespace Orvale {

// A dialog in which developers set the player's health and money during a battle. In live builds it changes
// nothing.
class GuiPlayerSettingEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BtnOKOnClick();  // takes over all fields that contain a number, and goes back to the battle
    void BtnImmortal();   // gives the player so much health that he hardly dies

    engine::Ref<engine::TextField> MaxHPInputField;
    engine::Ref<engine::TextField> PayMoneyInputField, GameMoneyInputField;  // gold and cash
};

// Shows GuiPlayerSettingEvent.
class GuiPlayerSettingController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;
    void Hide(Params params) override;

    engine::Ref<GuiPlayerSettingEvent> guiEvent;
};

}  // namespace Orvale
