#include "battle/level/beacon_controller.h"

#include <utility>

#include "battle/gameplay.h"
#include "battle/level/beacon_manager.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/render/camera.h"
#include "engine/scene/tree_tools.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "terms/damage_type.h"
#include "terms/zombie_model.h"
#include "tutorial/hints/simple_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/widgets/beacon_hp_bar.h"

namespace Orvale {

DESCRIBE(BeaconController, HpShowScaleRate, ApShowScaleRate, DelayChargeAfterBehit, ShieldRegenTime, FixedHp,
         fXController, Status, CurrentHp, countingCharge, chargeRatio, Strike, DoExplodeFx)

float BeaconController::behitRadius() const { return BeaconManager::ZOMBIE_ATTACK_RANGE; }

void BeaconController::OnCreate() { showDmgTran = engine::FindNearestBelow(Object(), "HEAD"); }

void BeaconController::Init(const ConfigMissionBeaconRecord& record) {
    DSystem& system = *DSystem::instance();
    ChargeTime = record.ChargeTime;
    TotalHp = CurrentHp = OldHp = FixedHp;
    isRevive = false;
    oldCountingCharge = countingCharge = countingBehitDelay = chargeRatio = 0;
    ShieldHp = record.HP;
    mainCamera = system.player->mainCamera;  // a field of IEnemyTarget; a beacon has no camera of its own
    shield.emplace(*this, ShieldHp, ShieldRegenTime, /*autoRegen=*/false);
    shield->OnStateChangeHandler().Add(this, &BeaconController::OnShieldChangeState);
    fXController->Init(ChargeTime);
    Gameplay::instance()->AddZbTarget(this);
    system.BigTargetHp = this;  // the boss bar of the HUD shows the beacon's health
}

void BeaconController::OnDestroy() {
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->RemoveZbTarget(this);
}

// ---- Charging

void BeaconController::StartCharging() {
    Status = BEACON_STATUS::Charging;
    ShowBars(/*isStart=*/true);
}

void BeaconController::ShowBars(bool isStart) {
    MainUIEvent& hud = *MainUIEvent::Current();
    hud.UpdateBeaconHpBar(CurrentHp, TotalHp, OldHp, isStart);
    hud.UpdateBeaconProgress(countingCharge, ChargeTime, oldCountingCharge, isStart);
    hud.UpdateBeaconArmorBar(&*shield);
}

void BeaconController::OnFrame() {
    // The beacon waits while the game introduces an enemy or a button to the player.
    if (!shield || *SimpleTutorialNode::isShow) return;
    fXController->UpdateTime(chargeRatio, Status);
    if (DSystem::instance()->IsGameEnd() || DSystem::instance()->endBattle) return;

    const float seconds = engine::Time::Delta();
    shield->Update(seconds);
    MainUIEvent::Current()->UpdateBeaconArmorBar(&*shield);
    if (Status == BEACON_STATUS::Behit) {
        countingBehitDelay += seconds;
        if (countingBehitDelay >= DelayChargeAfterBehit) {
            countingBehitDelay = 0;
            Status = BEACON_STATUS::Charging;
        }
    }
    if (Status == BEACON_STATUS::Charging) Charge(seconds);
}

void BeaconController::Charge(float seconds) {
    oldCountingCharge = countingCharge;
    countingCharge += seconds;
    chargeRatio = ChargeTime > 0 ? countingCharge / ChargeTime : 1;
    MainUIEvent::Current()->UpdateBeaconProgress(countingCharge, ChargeTime, oldCountingCharge,
                                                 /*isStart=*/false);
    if (countingCharge >= ChargeTime) OnFullCharge();
}

void BeaconController::OnFullCharge() {
    Status = BEACON_STATUS::Full;
    DoExplodeFx();
    ChangeStatus.Raise(*this);
}

// This is more than an effect: the blast kills enemies around the beacon.
void BeaconController::DoExplodeFx() {
    constexpr float kDelay = 1;  // seconds
    engine::Timer::After(
        kDelay, [this] { DSystem::instance()->player->UseFireSpecial(Position()); }, this);
}

// ---- Hits

void BeaconController::BeHit(double dame, ZombieModel, ZombieBase*, bool, OBThrowByZombie*) {
    const DSystem& system = *DSystem::instance();
    // `pow` is the player's rage, in which enemies almost stand still.
    if (system.IsGameEnd() || system.player->pow) return;
    countingBehitDelay = 0;
    Status = BEACON_STATUS::Behit;

    TakeOnShieldOrHp(dame);
    // The number is always 1, also for a hit on the shield. It rises at the bar that TakeOnShieldOrHp has
    // chosen.
    GuiManager::instance()->ShowDamage(1, DamageType::Normal, showDmgTran->Position(), /*toxic=*/false,
                                       /*recover=*/false, this);
    MainUIEvent::Current()->UpdateBeaconHpBar(CurrentHp, TotalHp, OldHp, /*isStart=*/false);
    fXController->Behit();

    if (CurrentHp > 0) return;
    // The first hit that leaves the beacon without health only stops the charge, until the player is defeated
    // and revives. The second such hit loses the battle, even if the player hasn't revived in between.
    const bool isDeadForGood = isRevive;
    isRevive = true;
    Status = isDeadForGood ? BEACON_STATUS::Dead : BEACON_STATUS::None;
    if (isDeadForGood) ChangeStatus.Raise(*this);
}

void BeaconController::TakeOnShieldOrHp(double damage) {
    const BeaconHpBar& bars = *MainUIEvent::Current()->beaconHpBar;
    const double oldShieldHp = shield->GetCurHP();
    OldHp = CurrentHp;
    // Without `force`, a broken shield takes nothing, and the whole damage is left.
    const double damageBehindShield = shield->Take(damage, ZombiePart::None, /*force=*/false);
    if (damageBehindShield > 0) {
        --CurrentHp;
        cacheOhHp = OldHp;
        cacheTotalHp = TotalHp;
        cacheCurHp = CurrentHp;
        scaleRate = HpShowScaleRate;
        targetPos = bars.TargetShowHp()->Object();
    } else {
        cacheOhHp = oldShieldHp;
        cacheTotalHp = ShieldHp;
        cacheCurHp = shield->GetCurHP();
        scaleRate = ApShowScaleRate;
        targetPos = bars.TargetShowAp()->Object();
    }
}

void BeaconController::OnShieldChangeState(StateMachine&) {
    // The shield appears when it is whole, and dissolves when it breaks.
    if (!shield->IsRegen()) fXController->ActiveShield(shield->IsProtected());
}

void BeaconController::Rivive() {
    Status = BEACON_STATUS::Charging;
    CurrentHp = TotalHp;
    shield->RegenImmediate();
    ShowBars(/*isStart=*/false);
}

}  // namespace Orvale
