/*
 * Holds a choice of enemy quality until it is confirmed. Choose keeps it in nextQuality and sets
 * the toggles, starting from the current quality; Confirm then applies it or goes back to the
 * battle.
 */
#include "unused/ui/screens/hud/panels/gui_spawn_zombie_event.h"

#include "game/d_system.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"

namespace Orvale {

DESCRIBE(GuiSpawnZombieEvent, txtAmount, txtZombieType, cbHighPoly, cbMidPoly, cbLowPoly, SetQualityHigh,
         SetQualityMid, SetQualityLow, OnClick)
DESCRIBE(GuiSpawnZombieController)

void GuiSpawnZombieEvent::OnSceneStart() { Choose(DSystem::instance()->zombieQuality()); }

void GuiSpawnZombieEvent::Choose(ZombieQuality quality) {
    nextQuality = quality;
    // Comparing each toggle with the one quality leaves no more than one of them on.
    cbHighPoly->SetOnSilently(quality == ZombieQuality::High);
    cbMidPoly->SetOnSilently(quality == ZombieQuality::Mid);
    cbLowPoly->SetOnSilently(quality == ZombieQuality::Low);
}

void GuiSpawnZombieEvent::OnClick(const std::string& control) {
    if (control == "HighPoly") SetQualityHigh();
    if (control == "MidPoly") SetQualityMid();
    if (control == "LowPoly") SetQualityLow();
    if (control == "BtnOK") Confirm();
}

void GuiSpawnZombieEvent::Confirm() {
    DSystem& game = *DSystem::instance();
    // A changed quality is applied and ends the method here; the lines below run only if nothing
    // changed.
    if (nextQuality != game.zombieQuality()) return game.SetZombieQuality(nextQuality);
    if (!game.player) return;  // no battle to go back to
    GuiManager::instance()->Show(GuiManager::instance()->mainUIController);
    game.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
}

}  // namespace Orvale
