#include "effects/sound_manager.h"

#include "engine/render/particle_system.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/poison_thrower.h"

namespace Orvale {

// Stops at a distance and spits.
class ZombieSpitterNew final : public PoisonThrower {
    DESCRIBED(PoisonThrower)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = PoisonThrower::StartAction(zombieID, appType, pos, index, zombieRotate);
        SetBool(DAnimParam::Throw, true);  // in place of the blows of the shared controller
        poisonEff->Stop();
        return hasStarted;
    }

    float GetAttackRange() override { return WayPointPath ? PoisonThrower::GetAttackRange() : AttackRange; }
    void OnNearTargetOffset(Vec3) override {}

    void BeginAttack() {
        SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
        poisonEff->Play();
    }

    void CreateObj() override {
        PoisonThrower::CreateObj();
        ThrowObj();
    }

    engine::Ref<engine::ParticleSystem> poisonEff;  // at its mouth
    float AttackRange = 6;
};
DESCRIBE(ZombieSpitterNew, poisonEff, AttackRange)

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
