#include "zombies/zombie_special_new.h"

#include "core/paths/zig_zag_path_helper.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "terms/effect_id.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

// The leech crawls towards the player in a zigzag. Its bite hurts him and makes the leech burst.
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

    // The leech never swerves to avoid others, because it must reach each point of its zigzag.
    void SetAgentQuality(engine::Avoidance) override {}
    bool IsTargetReached(bool raycast) override {
        if (myState == MyState::Move && BurstingZombie::IsTargetReached(raycast)) SetMyState(MyState::Attack);
        return myState == MyState::Attack;
    }
    engine::Vec2 SetAnimAttack() override {
        SetAgentIsStopped(true);
        return {0.7f, 0};  // the bite lands when 70 % of the clip have passed, and there is no second one
    }
    void AttackDone() override {  // the leech bites, and dies of it
        BurstingZombie::AttackDone();
        const float addPitch = engine::Random::Range(-0.1f, 0.3f);
        Sound(EffectID::s_partEx_splash01, addPitch);
        Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal, Skill_Type::None);
    }
    // The player's auto-aim picks only the head.
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override {
        return part.part == ZombiePart::Head;
    }

    engine::Ref<ZigZagPathHelper> zigZagPathHelper;
    ObjectRef effectMove;  // the trail of slime

private:
    static constexpr float kReachesPoint = 0.1f;  // metres

    void OnFrame() override {
        BurstingZombie::OnFrame();
        if (!IsLiving() || myState != MyState::Move) return;
        const Vec3 point = zigZagPathHelper->GetCurZigZagPointByIndex();
        if (Distance(Position(), point) < kReachesPoint)
            ForcedUpdateGetNextZigZagPointDestination();
        else
            HeadFor(point);
    }
    void DeadEffect() override {
        EffectPoolManager::instance()->SpawnEffAt(boomExplore, headPart->Position());
    }

    void SetMyState(MyState state) {
        if (myState == state) return;
        myState = state;
        SetAgentEnable(state == MyState::Move);
        if (state != MyState::Move) return;
        GenZigZagPath();
        ForcedUpdateGetNextZigZagPointDestination();
        // Each leech begins somewhere else in the clip, so that several don't crawl in step.
        const float progress = engine::Random::Range(0.0f, 1.0f);
        animator->Play("Move", progress);
    }
    void GenZigZagPath() {  // a new zigzag to a place from which the leech can bite
        zigZagPathHelper->ClearPath();
        zigZagPathHelper->GenZigZagPath(ShuffledDestination());
    }
    // Goes on to the next point of the zigzag.
    void ForcedUpdateGetNextZigZagPointDestination() { HeadFor(zigZagPathHelper->GetNextZigZagPoint()); }
    void HeadFor(Vec3 point) {  // turns and crawls towards the point
        const Vec3 toPoint = (point - Position()).Flat();
        if (toPoint.Length() > kReachesPoint) desRot = engine::Rotation::Look(toPoint);
        if (NewAgent->Destination() != point) NewAgent->SetDestination(point);
    }

    MyState myState = MyState::None;
};
DESCRIBE(ZombieLeech, zigZagPathHelper, effectMove)

// The leech crawls. After a skill has held it, this lets it go on.
class OnLeechMove : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentEnable(true);
        zombie->SetAgentIsStopped(false);
    }
};
DESCRIBE(OnLeechMove)

}  // namespace Orvale
