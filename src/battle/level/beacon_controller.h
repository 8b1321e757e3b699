#pragma once

#include <optional>

#include "battle/level/beacon_fx_controller.h"
#include "player/i_enemy_target.h"
#include "terms/i_show_dmg_target.h"
#include "zombies/gear/protector.h"

namespace Orvale {

struct ConfigMissionBeaconRecord;

// A beacon charges while nobody hits it. Its shield takes damage and does not grow again; behind that, each
// hit counts as one.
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
    void Strike(double damage) { BeHit(damage, {}); }  // as an enemy does, for scripts
    void OnFullCharge();
    void DoExplodeFx();
    void Rivive();
    bool IsNoHarm() const { return CurrentHp == TotalHp; }

    int Priority() const override { return 0; }
    bool IsMain() const override { return false; }
    bool isDead() const override { return CurrentHp <= 0; }
    float behitRadius() const override;
    engine::SceneObject& GetTransform() const override { return Object(); }
    ZombieStateManager* GetStateManager() const override { return nullptr; }

    bool BigTarget() const override { return true; }
    // The health of the shield or its own, whichever the last hit has cost.
    double OldCurTotalHP() const override { return cacheOhHp; }
    double TotalHP() const override { return cacheTotalHp; }
    double CurTotalHP() const override { return cacheCurHp; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return targetPos; }
    float ScaleRate() const override { return scaleRate; }

    engine::Event<BeaconController&> ChangeStatus;  // it is full, or dead for good
    BEACON_STATUS Status = BEACON_STATUS::None;
    double CurrentHp = 0, TotalHp = 0;  // in hits
    float countingCharge = 0, chargeRatio = 0;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnShieldChangeState(StateMachine&);
    void Charge(float seconds);
    void TakeOnShieldOrHp(double damage);
    void ShowBars(bool isStart);

    float HpShowScaleRate = 0.7f, ApShowScaleRate = 0.35f;
    float DelayChargeAfterBehit = 2, ShieldRegenTime = 3;
    int FixedHp = 10;
    engine::Ref<BeaconFXController> fXController;
    engine::Ref<engine::SceneObject> showDmgTran;

    std::optional<Protector> shield;
    double ShieldHp = 0, OldHp = 0;
    float ChargeTime = 0, oldCountingCharge = 0, countingBehitDelay = 0;
    bool isRevive = false;  // it has fallen once

    // What the last hit's number shows, and at which of the HUD's bars.
    double cacheOhHp = 0, cacheTotalHp = 0, cacheCurHp = 0;
    engine::Ref<engine::SceneObject> targetPos;
    float scaleRate = 1;
};

}  // namespace Orvale
