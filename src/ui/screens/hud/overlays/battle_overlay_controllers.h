#pragma once

#include "ui/gui_controller.h"

// What brings up the overlays of a battle, each from a template of its own.
namespace Orvale {

class Combo;
class PlayerBehit;
class Rada;
class ShotPopup;

class ShotPopupController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    engine::Ref<ShotPopup> shotPopup;
};

class PlayerBehitController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;

    engine::Ref<PlayerBehit> playerBehit;
};

class RadaController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;

    engine::Ref<Rada> rada;
};

class ComboController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;

    engine::Ref<Combo> combo;
};

// Starts the load of the battle that is selected.
class StartBattleNotification : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe();
};

// Would mark the screen of a lost battle; no template has one.
class ShowAdAtLose : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
