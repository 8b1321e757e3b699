#include "ui/screens/hud/unused/host_panels.h"

#include "game/d_system.h"
#include "terms/boost_items.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/hud/main_ui_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(GroupBoostGui, rows, ShowBoostX2Gold, ShowBoostInfinityBullets, ShowBoostNoReload,
         ShowBoostUnbreakable)
DESCRIBE(GroupEventGui, HideMe)
DESCRIBE(GuiSpawnZombieEvent, cbHighPoly, cbMidPoly, cbLowPoly, SetQualityHigh, SetQualityMid, SetQualityLow,
         BtnOK)
DESCRIBE(GuiWaveCompletedEvent, txtWaveCompleted)
DESCRIBE(PanelController)
DESCRIBE(GroupBoostController)
DESCRIBE(GroupEventController)
DESCRIBE(GuiSpawnZombieController)
DESCRIBE(GuiWaveCompletedController)
DESCRIBE(ReviveUIController)
DESCRIBE(BuyArrowUIController)
DESCRIBE(EventGroupItem)
DESCRIBE(NPCTextController)
DESCRIBE(PinchZoom)

namespace {

void TellOfBoost(BoostItems boost) { ControlMapHelper::ShowBoostInfo(static_cast<int>(boost)); }

}  // namespace

void GroupBoostGui::ShowMe() {
    Object().SetActive(true);
    UpdateStatBoost();
}

void GroupBoostGui::UpdateStatBoost() {
    for (const auto& row : rows) row->SetActive(false);
}

void GroupBoostGui::ShowBoostX2Gold() { TellOfBoost(BoostItems::DoubleGold); }
void GroupBoostGui::ShowBoostInfinityBullets() { TellOfBoost(BoostItems::NoLimitBullet); }
void GroupBoostGui::ShowBoostNoReload() { TellOfBoost(BoostItems::NeverReload); }
void GroupBoostGui::ShowBoostUnbreakable() { TellOfBoost(BoostItems::NeverRepair); }

void GroupEventGui::OnEnable() { ControlMapHelper::SetMapActive(true); }

void GroupEventGui::HideMe() {
    *IsShowing = false;
    ControlMapHelper::UpdateCountFrameClick();
    GuiManager::instance()->HideHide(&Object());
    ControlMapHelper::ToggleMainMenu(true);
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_GROUP_EVENT)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void GuiSpawnZombieEvent::OnSceneStart() { Choose(DSystem::instance()->zombieQuality()); }

void GuiSpawnZombieEvent::Choose(ZombieQuality quality) {
    nextQuality = quality;
    cbHighPoly->SetOnSilently(quality == ZombieQuality::High);
    cbMidPoly->SetOnSilently(quality == ZombieQuality::Mid);
    cbLowPoly->SetOnSilently(quality == ZombieQuality::Low);
}

void GuiSpawnZombieEvent::BtnOK() {
    DSystem& game = *DSystem::instance();
    if (nextQuality != game.zombieQuality()) return game.SetZombieQuality(nextQuality);
    if (!game.player) return;  // no battle to go back to
    GuiManager::instance()->Show(GuiManager::instance()->mainUIController);
    game.SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
}

// ---- Their controllers

engine::Ref<engine::SceneObject> PanelController::Init() {
    guiObject = engine::Template::Named(PrefabPath + PrefabName)->Clone();
    return GuiController::Init();
}

void GroupBoostController::Show(Params params) {
    guiObject->Get<GroupBoostGui>()->ShowMe();
    GuiController::Show(params);
}

void GroupBoostController::Hide(Params params) {
    guiObject->Get<GroupBoostGui>()->HideMe();
    GuiController::Hide(params);
}

void GroupEventController::Hide(Params params) {
    guiObject->Get<GroupEventGui>()->HideMe();
    GuiController::Hide(params);
}

void GuiWaveCompletedController::Show(Params params) {
    if (!params.empty())
        guiObject->Get<GuiWaveCompletedEvent>()->Show(static_cast<int>(params.front().AsInteger()));
    GuiController::Show(params);
}

}  // namespace Orvale
