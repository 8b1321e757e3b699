#include "ui/screens/hud/overlays/battle_overlay_controllers.h"

#include "game/game_hub.h"
#include "ui/screens/hud/overlays/combo.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "ui/screens/hud/overlays/rada.h"
#include "ui/screens/hud/overlays/shot_popup.h"

namespace Orvale {

DESCRIBE(ShotPopupController)
DESCRIBE(PlayerBehitController)
DESCRIBE(RadaController)
DESCRIBE(ComboController)
DESCRIBE(StartBattleNotification, ShowMe)
DESCRIBE(ShowAdAtLose)

namespace {

template <class Overlay>
engine::Ref<Overlay> MakeOverlay(GuiController& controller) {
    controller.guiObject = engine::Template::Named(controller.PrefabPath + controller.PrefabName)->Clone();
    return controller.guiObject->Get<Overlay>();
}

}  // namespace

engine::Ref<engine::SceneObject> ShotPopupController::Init() {
    shotPopup = MakeOverlay<ShotPopup>(*this);
    shotPopup->Init();
    return GuiController::Init();
}

void ShotPopupController::Show(Params params) {
    shotPopup->ShowMe();
    GuiController::Show(params);
}

engine::Ref<engine::SceneObject> PlayerBehitController::Init() {
    playerBehit = MakeOverlay<PlayerBehit>(*this);
    return GuiController::Init();
}

engine::Ref<engine::SceneObject> RadaController::Init() {
    rada = MakeOverlay<Rada>(*this);
    return GuiController::Init();
}

engine::Ref<engine::SceneObject> ComboController::Init() {
    combo = MakeOverlay<Combo>(*this);
    return GuiController::Init();
}

void StartBattleNotification::ShowMe() {
    GameHub::instance()->SwitchState(GameState::GAME_STATE_LOADING_SENCE);
}

}  // namespace Orvale
