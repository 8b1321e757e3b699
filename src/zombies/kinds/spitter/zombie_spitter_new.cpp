#include "effects/sound_manager.h"
#include "engine/render/particle_system.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

// The spitter stops at a distance from the player and spits poison at him.
class ZombieSpitterNew final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        poisonEff->Stop();
        return hasStarted;
    }

    // If the spitter heads for a place from which it must jump (WayPointPath), the range is how near it must
    // come to that place. Then the usual value applies.
    float GetAttackRange() override { return WayPointPath ? ZombieNormalNew::GetAttackRange() : AttackRange; }
    void OnNearTargetOffset(Vec3) override {}  // the spitter doesn't back off if it is too near the player

    void BeginAttack() {
        SoundManager::instance()->ZombieAttack(*this, ZOMBIE_TYPE());
        poisonEff->Play();
    }

    void CreateObj() {  // spits
        PoisonsObj.Take(*this);
        PoisonsObj.Throw(*this);
    }

    engine::Ref<engine::ParticleSystem> poisonEff;  // at the spitter's mouth, before it spits
    float AttackRange = 6;                          // metres; the range in its table row isn't used

private:
    void OnDestroy() override {
        ZombieNormalNew::OnDestroy();
        PoisonsObj.DestroyAll();
    }

    ThrownRing PoisonsObj;  // the poison that it spits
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
        constexpr float kSpits = 0.43f;  // a part of the clip
        if (!moment.ComesNow(progress >= kSpits)) return;
        zombie->poisonEff->Stop();
        zombie->CreateObj();
    }
    void Exit() override { zombie->poisonEff->Stop(); }
};
DESCRIBE(OnSpitterAttack)

}  // namespace Orvale
