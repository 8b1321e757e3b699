#include "battle/level/unused/beacon_controller.h"

#include "battle/gameplay.h"
#include "battle/level/beacon_manager.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "tutorial/hints/simple_tutorial_node.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

DESCRIBE(BeaconController, HpShowScaleRate, ApShowScaleRate, DelayChargeAfterBehit, ShieldRegenTime, FixedHp,
         fXController, showDmgTran, Status, CurrentHp, countingCharge, DoExplodeFx)

float BeaconController::behitRadius() const { return BeaconManager::ZOMBIE_ATTACK_RANGE; }

void BeaconController::Init(const BeaconPlan& plan) {
    ChargeTime = plan.ChargeTime;
    ShieldHp = plan.HP;
    CurrentHp = FixedHp;
    isRevive = false;
    countingCharge = countingBehitDelay = 0;
    mainCamera = DSystem::instance()->player->mainCamera;
    shield.emplace(nullptr, ShieldHp, ShieldRegenTime, false);
    shield->OnStateChangeHandler().Add(this, &BeaconController::OnShieldChangeState);
    fXController->Init(ChargeTime);
    Gameplay::instance()->AddZbTarget(this);
}

void BeaconController::OnDestroy() {
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->RemoveZbTarget(this);
}

void BeaconController::StartCharging() {
    Status = BEACON_STATUS::Charging;
    MainUIEvent::Current()->ShowBeaconBar(true);
    ShowBars(true);
}

void BeaconController::ShowBars(bool isStart) {
    MainUIEvent& hud = *MainUIEvent::Current();
    hud.UpdateBeaconHpBar(CurrentHp, FixedHp, CurrentHp, isStart);
    hud.UpdateBeaconProgress(countingCharge, ChargeTime, countingCharge, isStart);
    hud.UpdateBeaconArmorBar(&*shield);
}

void BeaconController::BeHit(double dame, ZombieModel, ZombieBase*, bool, OBThrowByZombie*) {
    const DSystem& system = *DSystem::instance();
    if (system.IsGameEnd() || system.player->pow) return;
    countingBehitDelay = 0;
    Status = BEACON_STATUS::Behit;

    const int oldHp = CurrentHp;
    const double oldShieldHp = shield->GetCurHP();
    if (shield->Take(dame, ZombiePart::None, false) > 0)
        shown = {1.0 * oldHp, 1.0 * FixedHp, 1.0 * --CurrentHp, HpShowScaleRate};
    else
        shown = {oldShieldHp, ShieldHp, shield->GetCurHP(), ApShowScaleRate};
    GuiManager::instance()->ShowDamage(1, DamageType::Normal, showDmgTran->Position(), false, false, this);
    MainUIEvent::Current()->UpdateBeaconHpBar(CurrentHp, FixedHp, oldHp, false);
    fXController->PlayImpact();

    if (CurrentHp > 0) return;
    Status = std::exchange(isRevive, true) ? BEACON_STATUS::Dead : BEACON_STATUS::None;
    if (Status == BEACON_STATUS::Dead) ChangeStatus.Raise(*this);
}

void BeaconController::OnFrame() {
    if (!shield || *SimpleTutorialNode::isShow) return;
    fXController->UpdateTime(countingCharge / ChargeTime, Status);
    if (DSystem::instance()->IsGameEnd() || DSystem::instance()->endBattle) return;

    const float seconds = engine::Time::Delta();
    MainUIEvent& hud = *MainUIEvent::Current();
    shield->Update(seconds);
    hud.UpdateBeaconArmorBar(&*shield);
    if (Status == BEACON_STATUS::Behit && (countingBehitDelay += seconds) >= DelayChargeAfterBehit)
        Status = BEACON_STATUS::Charging;
    if (Status != BEACON_STATUS::Charging) return;
    const float before = std::exchange(countingCharge, countingCharge + seconds);
    hud.UpdateBeaconProgress(countingCharge, ChargeTime, before, false);
    if (countingCharge >= ChargeTime) OnFullCharge();
}

void BeaconController::OnFullCharge() {
    Status = BEACON_STATUS::Full;
    DoExplodeFx();
    ChangeStatus.Raise(*this);
}

void BeaconController::DoExplodeFx() {
    engine::Timer::After(
        1, [this] { DSystem::instance()->player->UseFireSpecial(Position()); }, this);
}

void BeaconController::Rivive() {
    Status = BEACON_STATUS::Charging;
    CurrentHp = FixedHp;
    shield->RegenImmediate();
    ShowBars(false);
}

}  // namespace Orvale
