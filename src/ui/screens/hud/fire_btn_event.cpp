#include "ui/screens/hud/fire_btn_event.h"

#include "engine/core/per_run.h"
#include "player/player_controller.h"
#include "tutorial/tutorial_mission2.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(FireBtnEvent, imgFire, OnPress)

namespace {
engine::PerRun<engine::Ref<FireBtnEvent>> liveFireButton;
}

engine::Ref<FireBtnEvent> FireBtnEvent::Instance() { return *liveFireButton; }

void FireBtnEvent::OnCreate() {
    *liveFireButton = this;
    target = Object().GetAbove<MainUIEvent>();
}

// During a cutscene the fire button is hidden. If the player still holds it when it comes back, he goes on
// firing without a new press.
void FireBtnEvent::OnEnable() {
    const bool wasHeld = isStillHeld;
    isStillHeld = false;
    if (wasHeld) OnPress(/*isDown=*/true);
}

void FireBtnEvent::OnDisable() {
    if (!target || !target->IsButtonFirePress) return;
    isStillHeld = true;
    target->pressed = false;  // otherwise a gun that he draws now would fire at once
    target->IsButtonFirePress = false;
    if (imgFire) imgFire->SetColour(engine::Colour::White());
}

bool FireBtnEvent::CheckSkipPress() { return TutorialMission2::HoldsFire(); }

void FireBtnEvent::OnPress(bool isDown) {
    constexpr engine::Colour kPressed{0.5f, 0.5f, 0.5f, 1};
    isStillHeld = false;
    if (isDown && CheckSkipPress()) return;
    imgFire->SetColour(isDown ? kPressed : engine::Colour::White());
    if (!target->playerCtrl) return;
    target->OnFireBtnPressEvent(isDown, *target->playerCtrl);
    target->IsButtonFirePress = isDown;
    if (isDown) pressed();
}

}  // namespace Orvale
