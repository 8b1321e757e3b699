#pragma once

#include <optional>

#include "battle/level/unused/beacon_fx_controller.h"
#include "player/i_enemy_target.h"
#include "terms/i_show_dmg_target.h"
#include "zombies/gear/protector.h"

namespace Orvale {

struct BeaconPlan;

// A beacon charges while nobody hits it. Its shield takes damage and does not grow again; behind that, each
// hit counts as one.
class BeaconController : public engine::Component, public IEnemyTarget, public IShowDmgTarget {
    DESCRIBED(engine::Component)
public:
    void Init(const BeaconPlan& plan);
    void StartCharging();
    void BeHit(double dame, ZombieModel myModel, ZombieBase* attacker = nullptr, bool isIgnoreArmor = false,
               OBThrowByZombie* objThrow = nullptr) override;
    void OnFullCharge();
    void DoExplodeFx();
    void Rivive();
    bool IsNoHarm() const { return CurrentHp == FixedHp; }

    int Priority() const override { return 0; }
    bool IsMain() const override { return false; }
    bool isDead() const override { return CurrentHp <= 0; }
    float behitRadius() const override;
    engine::SceneObject& GetTransform() const override { return Object(); }

    // Of the shield or of itself, whichever the last hit has cost.
    bool BigTarget() const override { return true; }
    double OldCurTotalHP() const override { return shown.before; }
    double TotalHP() const override { return shown.total; }
    double CurTotalHP() const override { return shown.now; }
    engine::Ref<engine::SceneObject> ShowDmgTrans() const override { return showDmgTran; }
    float ScaleRate() const override { return shown.scale; }

    engine::Event<BeaconController&> ChangeStatus;  // it is full, or dead for good
    BEACON_STATUS Status = BEACON_STATUS::None;
    int CurrentHp = 0;
    float countingCharge = 0;

private:
    void OnFrame() override;
    void OnDestroy() override;
    void OnShieldChangeState(StateMachine&) { fXController->ActiveShield(shield->IsProtected()); }
    void ShowBars(bool isStart);

    float HpShowScaleRate = 0.7f, ApShowScaleRate = 0.35f;
    float DelayChargeAfterBehit = 2, ShieldRegenTime = 3;
    int FixedHp = 10;
    engine::Ref<BeaconFXController> fXController;
    engine::Ref<engine::SceneObject> showDmgTran;

    std::optional<Protector> shield;
    double ShieldHp = 0;
    float ChargeTime = 0, countingBehitDelay = 0;
    bool isRevive = false;  // it has fallen once
    struct {
        double before = 0, total = 0, now = 0;
        float scale = 1;
    } shown;
};

}  // namespace Orvale
