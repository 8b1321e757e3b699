#pragma once

#include "ui/gui_controller.h"

// Each of these controllers creates an overlay of the battle from its template: a screen that lies over the
// HUD and that the player can't touch.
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

// The radar: arrows to enemies whom the player does not see.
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

// Shows no notification, in spite of the name: ShowMe starts to load the battle that the player has selected.
class StartBattleNotification : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowMe();
};

// Does nothing, and no template uses it.
class ShowAdAtLose : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
