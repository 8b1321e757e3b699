#include "ui/screens/hud/mouse_and_keys.h"

#include "battle/cut_scenes/cut_scene_manager.h"
#include "engine/input/input.h"
#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "tutorial/tutorial_mission1.h"

namespace Orvale {

using engine::Input, engine::MouseAim, engine::Vec2;

DESCRIBE(MouseAndKeys, keys, keyCaps, shown, controllUI)

// In a film the left button is a touch: what plays by itself knows nothing else.
void MouseAndKeys::OnFrame() {
    const bool isFilm = IsFilm(), isOn = MouseAim::IsOn();
    MouseAim::SetPlace(AimPlace(), isFilm);
    for (const auto& cap : keyCaps) cap->SetActive(isOn);
    if (isFilm && isOn && Input::KeyPressed(MouseAim::kLeftButton)) {
        Input::Press(0, engine::Screen::Size() / 2);
        Input::Release(0);
    }
    if (shown->Alpha() == 0) return;  // who hides the HUD steers something else with the same finger
    for (const engine::Touch& touch : Input::Touches())
        if (touch.finger == MouseAim::kFinger) GameHub::instance()->player->TurnWithMouse(touch.moved);
}

// The view flies by itself, and the controls are away.
bool MouseAndKeys::IsFilm() const {
    return shown->Object().LocalScale().x == 0 || !controllUI->IsActiveSelf();
}

void MouseAndKeys::OnDisable() { MouseAim::SetPlace({}); }

// Where a finger would turn the view. None while something else lies in the middle, which wants pointing.
std::optional<Vec2> MouseAndKeys::AimPlace() const {
    const GameHub& system = *GameHub::instance();
    if (system.gameCurState != GameState::GAME_STATE_ACTION_PHRASE || !system.isGameStarted ||
        CutSceneManager::isPlayingCutScene())
        return {};
    const Vec2 screen = engine::Screen::Size();
    const auto front = engine::Canvas::WidgetAt(screen / 2);
    if (front && !front->Object().IsBelow(Object())) return {};
    if (TutorialMission1::IsRunning()) return screen / 4;
    return screen * Vec2{system.userData->isControlRightHand ? 0.75f : 0.25f, 0.5f};
}

}  // namespace Orvale
