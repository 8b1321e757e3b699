#pragma once

#include "engine/animation/parameter.h"
#include "zombies/zombie_hit.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace engine {
class Animator;
}

namespace Orvale {

class ZombieTwoHeads;

// One head of ZombieTwoHeads, with its own animator, health and health bar. A head that has been shot off
// grows back.
class ZombieTwoHeads_Head final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class MyState {
        Live,
        Spawn,  // grows back, and can't be hurt
        Dead    // is missing
    };

    void Init(double health);
    // Takes health. `damageType` only decides how the damage number looks.
    void Behit(DamageType damageType, double damage, bool showsNumber);
    void CreateHead(float seconds);       // grows back within this time, if this is the missing head
    void StartBehit(bool bodyPlayBehit);  // true: the body and both heads flinch; false: nothing happens
    void CreateBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* part, engine::Vec3 point);
    void Sync(engine::NameHash state, float normalizedTime);  // fades to this moment of the state
    bool IsCanAttack() const { return CanAttack; }
    bool IsLive() const { return CurState == MyState::Live; }
    bool IsDead() const { return CurState == MyState::Dead; }

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::SceneObject> HeadTop, stunEffect;  // the place of the health bar, and the stars
    engine::Ref<ZombiePartDetectOnHit> detector;           // the part that shots hit
    int MyIndex = 0;                                       // 0 for the left head, 1 for the right one
    bool CanAttack = false;  // whether the head's animator is in a state from which the head can bite
    double MaxHP = 0, CurHP = 0;

private:
    void OnCreate() override;
    void OnFrame() override;
    void SetMyState(MyState state);
    void Dead();
    void SetGrown(float share);  // how much of the head shows: 0 for nothing, 1 for all of it
    ZombieTwoHeads& Owner() const;

    MyState CurState = MyState::Live;
    engine::Ref<engine::SceneObject> HeadScale;  // everything of the head that is hidden while it is missing
    float timeSpawn = 0;                         // seconds that the head takes to grow back
    float counter = 0;                           // seconds for which the head has been growing
};

}  // namespace Orvale
