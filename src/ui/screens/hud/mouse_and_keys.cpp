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

void MouseAndKeys::OnFrame() {
    const bool isFilm = IsFilm(), isOn = MouseAim::IsOn();
    MouseAim::SetPlace(AimPlace(), /*isStill=*/isFilm);  // in a film, the mouse doesn't turn the view
    for (const auto& cap : keyCaps) cap->SetActive(isOn);
    // Films only react to taps. The left button of a mouse that aims does not tap, so this code adds a tap in
    // the middle of the screen.
    if (isFilm && isOn && Input::KeyPressed(MouseAim::kLeftButton)) {
        constexpr int kFirstFinger = 0;
        Input::Press(kFirstFinger, engine::Screen::Size() / 2);
        Input::Release(kFirstFinger);
    }
    // A mouse that aims moves a finger of its own (MouseAim::kFinger). While the HUD is hidden, this finger
    // steers something else, such as the arrow of the gun StaticBow.
    if (shown->Alpha() == 0) return;
    for (const engine::Touch& touch : Input::Touches())
        if (touch.finger == MouseAim::kFinger) GameHub::instance()->player->TurnWithMouse(touch.moved);
}

// In a film, such as a boss's entrance, the view moves by itself, and the HUD or its controls are hidden.
bool MouseAndKeys::IsFilm() const {
    return shown->Object().LocalScale().x == 0 || !controllUI->IsActiveSelf();
}

void MouseAndKeys::OnDisable() { MouseAim::SetPlace(/*place=*/{}); }

// The point of the screen at which the mouse's finger comes down: in the middle of the half in which a finger
// turns the view. Empty while the mouse has to point, because there is no fight or another screen lies over
// the middle.
std::optional<Vec2> MouseAndKeys::AimPlace() const {
    const GameHub& system = *GameHub::instance();
    if (system.gameCurState != GameState::GAME_STATE_ACTION_PHRASE || !system.isGameStarted ||
        CutSceneManager::isPlayingCutScene())
        return {};
    const Vec2 screen = engine::Screen::Size();
    const auto topWidget = engine::Canvas::WidgetAt(screen / 2);
    if (topWidget && !topWidget->Object().IsBelow(Object())) return {};
    // The first lesson of the tutorial waits for a finger in the lower left quarter.
    if (TutorialMission1::IsRunning()) return screen / 4;
    return screen * Vec2{system.userData->isControlRightHand ? 0.75f : 0.25f, 0.5f};
}

}  // namespace Orvale
