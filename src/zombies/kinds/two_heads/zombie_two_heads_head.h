#pragma once

#include "engine/animation/parameter.h"
#include "zombies/zombie_hit.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace engine {
class Animator;
}

namespace Orvale {

class ZombieTwoHeads;

// One of the two heads, with its own animator, health and health bar. Shot off, it grows back.
class ZombieTwoHeads_Head final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyState { Live, Spawn, Dead };

    void Init(double health);
    void Behit(DamageType damageType, double damage, bool showsNumber);
    void CreateHead(float seconds);  // if it is the one that the body has dropped
    void StartBehit(bool bodyPlayBehit);
    void CreateBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* part, engine::Vec3 point);
    void Sync(engine::NameHash state, float normalizedTime);
    bool IsCanAttack() const { return CanAttack; }
    bool IsLive() const { return CurState == MyState::Live; }
    bool IsDead() const { return CurState == MyState::Dead; }

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::SceneObject> HeadTop, stunEffect;
    engine::Ref<ZombiePartDetectOnHit> detector;
    int MyIndex = 0;  // 0: left
    bool CanAttack = false;
    double MaxHP = 0, CurHP = 0;

private:
    void OnCreate() override;
    void OnFrame() override;
    void SetMyState(MyState state);
    void Dead();
    void SetGrown(float share);
    ZombieTwoHeads& Owner() const;

    MyState CurState = MyState::Live;
    engine::Ref<engine::SceneObject> HeadScale;  // all that is gone while it is dead
    float timeSpawn = 0, counter = 0;
};

}  // namespace Orvale
