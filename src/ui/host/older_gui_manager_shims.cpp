#include "game/game_hub.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/power/update_power_view.h"
#include "meta/tower/tower_mode_flow.h"
#include "ui/actions/mission_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

// Functions with which older code opens newer screens, or sends them a command.
namespace Orvale {

namespace {

constexpr int kOutbreakWithWheel = 2, kOutbreakWithSlotMachine = 3;  // forms of the Outbreak, an event
// The notice of a new drone is over when `currentDroneSession` is above this value.
constexpr int kLastSessionWithNotice = 3;

// Sends a command to the screen on which the player prepares a battle. This screen is in src/unused, so at
// present the commands have no effect.
void TellLoadout(BattlePreparationUIAction action) {
    GameDirector::Events().HandleEvent(BattlePreparationUIActionEvent(action));
}

}  // namespace

void GuiManager::ShowWeaponShop(int gunid, bool showChallengTutor) {
    GUIManager::UIState()->UpdateWeaponShopData(gunid, showChallengTutor);
    ShowWeaponShop();
}
void GuiManager::ShowWeaponShop() { GUIManager::instance()->ShowView<Screen_WeaponShopView>(); }
void GuiManager::ShowTowerPassView() { GUIManager::instance()->ShowView<Screen_TowerPassView>(); }
void GuiManager::ShowCardInfoView() { GUIManager::instance()->ShowView<Screen_CardInfoView>(); }
void GuiManager::ShowQuest() { GUIManager::instance()->ShowView<Screen_DailyQuestView>(); }
void GuiManager::ShowRaidBoss() { GUIManager::instance()->ShowView<Screen_RaidBossView>(); }
void GuiManager::ShowShopBank() { GUIManager::instance()->ShowView<Screen_ShopBankView>(); }
void GuiManager::ShowEventLiveOps() { GUIManager::instance()->ShowView<Screen_EventLiveOpsView>(); }

// Opens the spinner, or its counterpart in the Outbreak.
void GuiManager::ShowSupplyDepot() {
    const int form = EventShortTimeController::FormInSpace();
    if (form == kOutbreakWithWheel)
        GUIManager::instance()->ShowView<Screen_EST_Wheel10SlotView>();
    else if (form == kOutbreakWithSlotMachine)
        GUIManager::instance()->ShowView<Screen_EST_SpinMachineView>();
    else
        GUIManager::instance()->ShowView<Screen_LuckySpinnerView>();
}

// Does nothing while the tower's content still has to be downloaded.
void GuiManager::ShowTowerInfoView() {
    if (!MissingBundles::AreCached(TowerModeFlow::GetMainBundleToDownload())) return;
    GUIManager::instance()->ShowView<Screen_TowerInfoView>();
}

void GuiManager::RaidbossBoss_Refresh() {
    GameDirector::Events().HandleEvent(RaidbossSelectionUIActionEvent(RaidbossSelectionUIAction::Refresh));
}
void GuiManager::BattleEquipmentEnterBattle() { TellLoadout(BattlePreparationUIAction::EnterBattle); }
void GuiManager::BattleEquipmentUpdateRBTicket() { TellLoadout(BattlePreparationUIAction::UpdateRBTicket); }
void GuiManager::BattleEquipmentShowBoostBonus() { TellLoadout(BattlePreparationUIAction::ShowBoostBonus); }
void GuiManager::BattleEquipmentOnPlayClick() { TellLoadout(BattlePreparationUIAction::OnPlayClick); }

void GuiManager::BattleEquipmentRemoveDroneNotice() {
    auto& record = *GameHub::instance()->userData;
    record.notiNewDroneOwned = false;
    if (record.currentDroneSession > kLastSessionWithNotice) return;
    TellLoadout(BattlePreparationUIAction::RemoveDroneNotice);
    record.RemoveNewDroneNotification();
}

void GuiManager::ShowPopupUpdatePower(double power1, double power2) {
    if (const auto overlay = Static_UpdatePowerView::Live()) overlay->PlayEffect(power1, power2);
}

// The screens of these functions are gone.
void GuiManager::ShowShow() {}
void GuiManager::ShowTestDamage() {}
void GuiManager::ShowRaidbossDisconnectDialog() {}
void GuiManager::ShowRaidbossNameErrorDialog() {}
void GuiManager::ShowRaidbossBossSelection() {}
void GuiManager::HideRaidbossBossSelection() {}
void GuiManager::RaidbossBoss_UpdateRaidbossTicket() {}
void GuiManager::SupplyDepot_SetVideoSpin() {}
void GuiManager::SupplyDepot_CheckVideoSpin() {}
void GuiManager::SupplyDepot_HandleVideoOpend(bool) {}
void GuiManager::ShowBattleEquipment() {}
void GuiManager::BattleEquipmentRefreshShow() {}
void GuiManager::NewHeroEvent_ShowNewHeroEvent() {}
void GuiManager::NewHeroEvent_OnNormalBoxClick() {}
void GuiManager::NewHeroEvent_ReinitBigReward() {}

}  // namespace Orvale
