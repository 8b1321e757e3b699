/*
 * Two timers that end a popup's life. One, once enabled, counts down from 1 each frame and drives
 * the fade, the movement and the shrinking with that count; at the end it puts the colour back
 * and, for some types, gives the object to the shared ShotPopup. The other waits a set time and
 * gives the object to the owner it was started with.
 */
#include "unused/ui/screens/hud/popup_timers.h"

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/ui/text_widget.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/shot_popup.h"

namespace Orvale {

DESCRIBE(AutoDestroy, etype, enable)
DESCRIBE(AutoDespawn, timeAlive)

void AutoDestroy::OnSceneStart() {
    widget = Get<engine::ColouredWidget>();
    startColour = widget->Colour();
    startScale = Object().LocalScale();
}

void AutoDestroy::OnFrame() {
    if (!enable) return;
    const float passed = engine::Time::Delta();
    const engine::Vec3 drift = etype == eType::Gift                            ? engine::Vec3{-1, 1, 0}
                               : etype >= eType::GameMoney                     ? engine::Vec3::Up() / 7
                               : etype == eType::Skull && Get<engine::Label>() ? engine::Vec3::Up() / 10
                                                                               : engine::Vec3{};
    t -= passed;
    widget->SetAlpha(engine::Clamp01(t));
    // Drift is in half screen heights a second: on a screen 1080 high, a seventh comes to about 77
    // units.
    SetPosition(Position() + drift * (passed * engine::Screen::Size().y / 2));
    if (etype == eType::Gift) Object().SetLocalScale(startScale * t);
    if (t > 0) return;
    // Time and colour are restored before the despawn, so the next use starts opaque.
    t = 1;
    widget->SetColour(startColour);
    if (etype != eType::PlayerBehit && etype != eType::Gift)
        GuiManager::instance()->shotPopupController->shotPopup->Despawn(Object());
}

void AutoDespawn::Init(ShotPopup& owner) {
    // A wait left from an earlier Init would otherwise end the new showing too soon.
    StopAllRoutines();
    StartRoutine(Live(&owner));
}

engine::Routine<> AutoDespawn::Live(engine::Ref<ShotPopup> owner) {
    co_await engine::Seconds(timeAlive);
    owner->Despawn(Object());
}

}  // namespace Orvale
