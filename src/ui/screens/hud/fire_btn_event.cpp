#include "ui/screens/hud/fire_btn_event.h"

#include <utility>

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

// A film takes the controls away, and whoever holds the trigger meanwhile goes on.
void FireBtnEvent::OnEnable() {
    if (std::exchange(isStillHeld, false)) OnPress(true);
}

void FireBtnEvent::OnDisable() {
    if (!target || !target->IsButtonFirePress) return;
    isStillHeld = true;
    target->pressed = target->IsButtonFirePress = false;
    if (imgFire) imgFire->SetColour(engine::Colour::White());
}

bool FireBtnEvent::CheckSkipPress() { return TutorialMission2::HoldsFire(); }

void FireBtnEvent::OnPress(bool isDown) {
    isStillHeld = false;
    if (isDown && CheckSkipPress()) return;
    imgFire->SetColour(isDown ? engine::Colour{0.5f, 0.5f, 0.5f, 1} : engine::Colour::White());
    if (!target->playerCtrl) return;
    target->OnFireBtnPressEvent(isDown, *target->playerCtrl);
    target->IsButtonFirePress = isDown;
    if (isDown) pressed();
}

}  // namespace Orvale
