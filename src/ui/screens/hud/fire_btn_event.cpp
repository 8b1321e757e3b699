#include "ui/screens/hud/fire_btn_event.h"

#include "engine/core/per_run.h"
#include "game/d_system.h"
#include "game/user_data.h"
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

// A button that is gone never hears the finger leave.
void FireBtnEvent::OnDisable() {
    if (!target || !target->IsButtonFirePress) return;
    target->pressed = target->IsButtonFirePress = false;
    if (imgFire) imgFire->SetColour(engine::Colour::White());
}

// In some steps of its lesson, the second battle wants something else to be done first.
bool FireBtnEvent::CheckSkipPress() {
    const int step = TutorialMission2::CurStep();
    return DSystem::instance()->userData->BattleCompletedVal().Max() == 1 &&
           (step == 0 || step == 1 || step == 3 || step == 5);
}

void FireBtnEvent::OnPress(bool pressed) {
    if (CheckSkipPress()) return;
    imgFire->SetColour(pressed ? engine::Colour{0.5f, 0.5f, 0.5f, 1} : engine::Colour::White());
    if (!target->playerCtrl) return;
    target->OnFireBtnPressEvent(pressed, *target->playerCtrl);
    target->IsButtonFirePress = pressed;
}

}  // namespace Orvale
