#include "zombies/zombie_special_new.h"

#include "core/paths/zig_zag_path_helper.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "terms/effect_id.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

// Weaves towards the player and bursts on him.
class ZombieLeech final : public BurstingZombie {
    DESCRIBED(BurstingZombie)
public:
    enum class MyState { None, Move, Attack };

    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        BurstingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
        myState = MyState::None;
        SetMyState(MyState::Move);
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        effectMove->SetActive(true);
        return true;
    }
    void Despawn(bool force) override {
        BurstingZombie::Despawn(force);
        effectMove->SetActive(false);
    }

    void SetAgentQuality(engine::Avoidance) override {}  // it must touch each point of its way
    bool IsTargetReached(bool raycast) override {
        if (myState == MyState::Move && BurstingZombie::IsTargetReached(raycast)) SetMyState(MyState::Attack);
        return myState == MyState::Attack;
    }
    engine::Vec2 SetAnimAttack() override {
        SetAgentIsStopped(true);
        return {0.7f, 0};
    }
    void AttackDone() override {
        BurstingZombie::AttackDone();
        Sound(EffectID::s_partEx_splash01, engine::Random::Range(-0.1f, 0.3f));
        Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal, Skill_Type::None);
    }
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return part.part == ZombiePart::Head;
    }

    engine::Ref<ZigZagPathHelper> zigZagPathHelper;
    ObjectRef effectMove;

private:
    void OnFrame() override {
        BurstingZombie::OnFrame();
        if (!IsLiving() || myState != MyState::Move) return;
        const Vec3 point = zigZagPathHelper->GetCurZigZagPointByIndex();
        Distance(Position(), point) < 0.1f ? ForcedUpdateGetNextZigZagPointDestination() : HeadFor(point);
    }
    void DeadEffect() override {
        EffectPoolManager::instance()->SpawnEffAt(boomExplore, headPart->Position());
    }

    void SetMyState(MyState state) {
        if (std::exchange(myState, state) == state) return;
        SetAgentEnable(state == MyState::Move);
        if (state != MyState::Move) return;
        GenZigZagPath();
        ForcedUpdateGetNextZigZagPointDestination();
        animator->Play("Move", engine::Random::Range(0.0f, 1.0f));
    }
    void GenZigZagPath() {
        zigZagPathHelper->ClearPath();
        zigZagPathHelper->GenZigZagPath(ShuffledDestination());
    }
    void ForcedUpdateGetNextZigZagPointDestination() { HeadFor(zigZagPathHelper->GetNextZigZagPoint()); }
    void HeadFor(Vec3 point) {
        if (const Vec3 way = (point - Position()).Flat(); way.Length() > 0.1f)
            desRot = engine::Rotation::Look(way);
        if (NewAgent->Destination() != point) NewAgent->SetDestination(point);
    }

    MyState myState = MyState::None;
};
DESCRIBE(ZombieLeech, zigZagPathHelper, effectMove)

class OnLeechMove : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentEnable(true);
        zombie->SetAgentIsStopped(false);
    }
};
DESCRIBE(OnLeechMove)

}  // namespace Orvale
