#pragma once

#include <optional>

#include "battle/level/beacon_fx_controller.h"
#include "player/i_enemy_target.h"
#include "terms/i_show_dmg_target.h"
#include "zombies/gear/protector.h"

namespace Orvale {

struct ConfigMissionBeaconRecord;

// A beacon that the player defends. It charges while nobody hits it. Hits first cost its shield, which does
// not regenerate. Without a shield every hit costs the beacon 1 health, however strong the hit is.
class BeaconController : public engine::Component,
                         public IEnemyTarget,
                         public IShowDmgTarget,
                         public IProtectable {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigMissionBeaconRecord& record);
    void StartCharging();
    void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr, bool isIgnoreArmor = false,
               OBThrowByZombie* objThrow = nullptr) override;
    void Strike(double damage) { BeHit(damage, {}); }  // lets a script hit the beacon as an enemy does
    void OnFullCharge();
    void DoExplodeFx();  // a second later, a blast kills enemies around the beacon
    void Rivive();       // when the player revives after a defeat: the beacon is whole, and charges again
    bool IsNoHarm() const { return CurrentHp == TotalHp; }  // ignores damage to the shield

    int Priority() const override { return 0; }
    bool IsMain() const override { return false; }
    bool isDead() const override { return CurrentHp <= 0; }
    float behitRadius() const override;
    engine::SceneObject& GetTransform() const override { return Object(); }
    ZombieStateManager* GetStateManager() const override { return nullptr; }

    bool BigTarget() const override { return true; }
    // The health before and after the last hit: the shield's if it took the hit, else the beacon's own. It
    // tells at which place of the health bar the damage number rises.
    double OldCurTotalHP() const override { return cacheOhHp; }
    double TotalHP() const override { return cacheTotalHp; }
    double CurTotalHP() const override { return cacheCurHp; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return targetPos; }
    float ScaleRate() const override { return scaleRate; }

    engine::Event<BeaconController&> ChangeStatus;  // only raised when the beacon is full or dead for good
    BEACON_STATUS Status = BEACON_STATUS::None;
    double CurrentHp = 0, TotalHp = 0;  // the number of hits that the beacon withstands
    float countingCharge = 0;           // seconds that the beacon has charged
    float chargeRatio = 0;              // from 0 to 1

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnShieldChangeState(StateMachine&);
    void Charge(float seconds);
    void TakeOnShieldOrHp(double damage);
    // `isStart` makes the bars visible, and draws them even if nothing has changed.
    void ShowBars(bool isStart);

    // The widths of the beacon's health bar and shield bar in the HUD, as parts of a boss bar's width. They
    // place damage numbers on the bar, but only in the tower (see GuiManager::GetHPUIPosRatio).
    float HpShowScaleRate = 0.7f, ApShowScaleRate = 0.35f;
    float DelayChargeAfterBehit = 2;  // seconds after a hit until the beacon charges again
    float ShieldRegenTime = 3;        // seconds; without effect, because the shield doesn't regenerate
    int FixedHp = 10;                 // the full health
    engine::Ref<BeaconFXController> fXController;
    // The beacon's top. GuiManager::ShowDamage gets this place, but lets the number rise at the bar that the
    // function ShowDmgTrans gives.
    engine::Ref<engine::SceneObject> showDmgTran;

    std::optional<Protector> shield;
    double ShieldHp = 0, OldHp = 0;
    float ChargeTime = 0, oldCountingCharge = 0;  // seconds
    float countingBehitDelay = 0;                 // seconds since the last hit
    // Whether a hit has left the beacon without health before. After the next such hit, it is dead for good.
    bool isRevive = false;

    // The health that the last hit has changed (the beacon's or the shield's) and the bar in the HUD that
    // shows it. The damage number rises there.
    double cacheOhHp = 0, cacheTotalHp = 0, cacheCurHp = 0;
    engine::Ref<engine::SceneObject> targetPos;
    float scaleRate = 1;
};

}  // namespace Orvale
