#include "effects/sound_manager.h"
#include "engine/render/particle_system.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// Stops at a distance and spits.
class ZombieSpitterNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        poisonEff->Stop();
        return hasStarted;
    }

    float GetAttackRange() override { return WayPointPath ? ZombieNormalNew::GetAttackRange() : AttackRange; }
    void OnNearTargetOffset(Vec3) override {}

    void BeginAttack() {
        SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
        poisonEff->Play();
    }

    void CreateObj() {
        PoisonsObj.Take(*this);
        PoisonsObj.Throw(*this);
    }

    engine::Ref<engine::ParticleSystem> poisonEff;  // at its mouth
    float AttackRange = 6;

private:
    void OnDestroy() override {
        ZombieNormalNew::OnDestroy();
        PoisonsObj.DestroyAll();
    }

    ThrownRing PoisonsObj;
};
DESCRIBE(ZombieSpitterNew, poisonEff, AttackRange, PoisonsObj)

class OnSpitterAttack : public ZombieStateBehaviour<ZombieSpitterNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentIsStopped(true);
        zombie->BeginAttack();
        zombie->ResetAttackTimer();
    }
    void Frame(float progress) override {
        if (!moment.ComesNow(progress >= 0.43f)) return;
        zombie->poisonEff->Stop();
        zombie->CreateObj();
    }
    void Exit() override { zombie->poisonEff->Stop(); }
};
DESCRIBE(OnSpitterAttack)

}  // namespace Orvale
