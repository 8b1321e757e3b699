/*
 * Opens and closes the panel of gifts for the older host. Init must come first, since Show refuses
 * to work without it; Show then only starts a routine, which waits for the map before it opens the
 * panel. The static accessors return references into DailyBonusManager, so writing through them
 * changes the manager's own fields.
 */
#include "unused/meta/daily_bonus/daily_bonus_gui_controller.h"

#include "game/helpers/c_debug.h"
#include "meta/daily_bonus/daily_bonus_gui.h"
#include "meta/daily_bonus/daily_bonus_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(DailyBonusGuiController, dailyBonusGui)

int& DailyBonusGuiController::DayGetRealTime() { return DailyBonusManager::instance()->dayGetRealTime; }
bool& DailyBonusGuiController::IsConnectingSV() { return DailyBonusManager::instance()->isConnectingSV; }
engine::DateTime& DailyBonusGuiController::RealDateTime() {
    return DailyBonusManager::instance()->realDateTime;
}
int& DailyBonusGuiController::TimeCheckServerTime() {
    return DailyBonusManager::instance()->timegetservertime;
}

bool DailyBonusGuiController::CheckPanel() const {
    if (!dailyBonusGui) CDebug::Warning("Null UI daily login");
    return static_cast<bool>(dailyBonusGui);
}

engine::Ref<engine::SceneObject> DailyBonusGuiController::Init() {
    IsInit = true;
    // A missing panel is only warned about. IsInit is set all the same, and ShowOnIdleMap and Hide
    // check for the panel again themselves.
    if (CheckPanel()) {
        guiObject = &dailyBonusGui->Object();
        guiObject->SetLocalScale({});
        guiObject->SetActive(false);
    }
    return GuiController::Init();
}

void DailyBonusGuiController::Show(Params) {
    if (!IsInit) return CDebug::LogError("Dailylogin has not been inited yet");
    StartRoutine(ShowOnIdleMap());
}

engine::Routine<> DailyBonusGuiController::ShowOnIdleMap() {
    // The wait comes before the test, so at least one frame passes even when the map is already
    // free.
    do co_await engine::EndOfFrame();
    while (QuickTutorial::IsPlaying() || !GuiManager::instance()->CheckOnWorldMap());
    // Checked after the wait, which may be long, and not when Show is called.
    if (!CheckPanel()) co_return;
    guiObject->SetActive(true);
    dailyBonusGui->SetActive(true);
    dailyBonusGui->ShowMe(RealDateTime());
    // Undoes the scale that Init gave the panel.
    guiObject->SetLocalScale(engine::Vec3::One());
    guiObject->SetLocalPosition({});
    // The base class hears of the opening only now, when the panel is up, not when Show is called.
    GuiController::Show({});
}

void DailyBonusGuiController::Hide(Params params) {
    GuiController::Hide(params);
    if (CheckPanel()) dailyBonusGui->HideMe();
}

void DailyBonusGuiController::Reset(Params) {
    DailyBonusManager::instance()->Reset();
    GuiController::Reset({});
}

}  // namespace Orvale
