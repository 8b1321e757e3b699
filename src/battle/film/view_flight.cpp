#include "battle/film/view_flight.h"

#include "battle/gameplay.h"
#include "effects/health_bar.h"
#include "engine/core/ease.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using engine::Lerp, engine::Time;

DESCRIBE(ViewFlight)

engine::Ref<ViewFlight> ViewFlight::Current() {
    const auto& player = GameHub::instance()->player;
    return player && player->mainCamera ? player->mainCamera->Get<ViewFlight>() : nullptr;
}

bool ViewFlight::IsAway() {
    const auto flight = Current();
    return flight && flight->where;
}

void ViewFlight::GoTo(std::function<Seat()> next, float seconds) {
    if (!where) TakeControls();
    where = std::move(next);
    speed = seconds > 0 ? 1 / seconds : engine::kInfinity;
}

void ViewFlight::GoBack(float seconds) {
    if (seconds > 0)
        speed = -1 / seconds;
    else
        Land();
}

void ViewFlight::TakeControls() {
    PlayerController& player = *GameHub::instance()->player;
    player.ResetGunHolder();
    HealthBar::ShowCanvas(false);
    const auto hud = MainUIEvent::Current();
    if (!hud) return;
    hud->SimulateFireButtonFressed(/*isPressed=*/false, player);  // Land presses it again if it is still held
    hud->VisibleAll(false);
}

void ViewFlight::Land() {
    if (!where) return;
    where = nullptr;
    share = 0;
    Get<engine::Elsewhere>()->seat.reset();  // the picture is taken from the camera's own place again
    HealthBar::ShowCanvas(true);
    const auto hud = MainUIEvent::Current();
    const bool isInBattle = Gameplay::IsInstanceValid();  // false while the player leaves the battle
    if (!hud || !isInBattle || Gameplay::instance()->showwingame) return;
    hud->VisibleAll(true);
    if (hud->IsButtonFirePress)
        hud->SimulateFireButtonFressed(/*isPressed=*/true, *GameHub::instance()->player);
}

// The flight uses real time, so slow motion does not slow it. While the game is paused, the flight stops.
// Only a jump (with infinite speed) happens even then.
void ViewFlight::OnLateFrame() {
    if (!where) return;
    if (Time::Scale() > 0 || speed == engine::kInfinity)
        share = engine::Clamp01(share + speed * Time::UnscaledDelta());
    if (share <= 0 && speed < 0) return Land();
    const Seat from{Position(), Turn(), Get<engine::Camera>()->FieldOfView()};
    const Seat to = where();
    const float progress = Eased(engine::Ease::InOutSine, share);
    Get<engine::Elsewhere>()->seat = {Lerp(from.eye, to.eye, progress), Slerp(from.turn, to.turn, progress),
                                      Lerp(from.fieldOfView, to.fieldOfView, progress)};
}

}  // namespace Orvale
