#pragma once

#include "zombies/zombie_base.h"

namespace engine {
class Animator;
}

namespace Orvale {

struct BossActionRecord;

// The type of navigation agent for large bosses: the index of "Giant" in assets/Navigation.json.
constexpr int kGiantAgent = 3;

// What happens after a boss's death, in seconds after it. A value below 0 means that it never happens.
struct BossEnd {
    // An explosion kills the enemies around him. If this was the last wave, nothing hurts the player any
    // more.
    float blast;
    float removal;      // the boss's body disappears
    float result = -1;  // the battle ends with a win; below 0 it goes on until no enemy is left
};

// The functions that all bosses need, no matter what decides about their actions. These are called in this
// order:
//
//     Join          while the boss is prepared: makes him the battle's boss, who has the large health bar
//     Watch         at his entrance: takes the player's controls away and turns the player's view to the boss
//     BeginFight    after the entrance: gives the controls back; in a raid, the countdown begins
//     Fall          at his death
//
// The component BossLook shows his weak points. docs/bosses.md describes how to add a boss.
namespace BossFrame {

void Join(ZombieBase& boss);
void Watch(ZombieBase& boss);
void BeginFight();
// A heavy step or landing: shakes the view after `delay` seconds.
void Tread(ZombieBase& boss, float delay = 0);
void SoundBlow();  // the sound of a blow, for bosses who have none of their own
void Fall(ZombieBase& boss, const BossEnd& end);
bool MayEnter(const ZombieBase& boss, ZombieState state);  // a dead boss may only enter ZombieState::Dead
bool IsEscortLeft();  // whether other enemies live; then the player goes on firing after the boss's death
// The share of the boss's health that is left. It decides about his phase. The boss of a raid can't be
// killed, so for him this is the share of the battle's time that is left.
float HealthShare(ZombieBase& boss);
// The first weak point on the line of a shot. Other parts, such as an arm in front of it, don't count.
engine::Ref<ZombiePartDetectOnHit> OpenPartInLine(ZombieBase& boss, engine::Vec3 from, engine::Vec3 to,
                                                  float radius);
// For a boss's CheckHeadShot: looks for an open weak point on the line of a shot. If there is none, it looks
// for his head. Gives false if the shot meets neither of them.
bool CheckOpenPart(ZombieBase& boss, ZombieBase::BulletLine& line);
// From now on the clips play faster or slower with the boss's speed. The effect ends with his death, so this
// must be called at the beginning of each life.
void KeepPace(ZombieBase& boss, engine::Animator& animator);
// The row of ConfigBossAction for an action at the boss's level. If there is none, it logs an error and gives
// nullptr.
const BossActionRecord* NumbersOf(const ZombieBase& boss, int action);
void SetVisible(ZombieBase& boss, bool isVisible);
// Shows `count` bolts of lightning and gives true. `bolt` is the path of their effect. If an object stands
// between `from` and `to`, it stops the lightning: then there is only one bolt, and the result is false.
bool StrikeWithLightning(const std::string& bolt, int count, engine::Vec3 from, engine::Vec3 to);

}  // namespace BossFrame

// Adds a rule to a boss's class: while he is frozen or stunned, the things that he has thrown stand still,
// too.
template <class Base>
class HoldsStill : public Base {
public:
    void FreezeZombie(const std::string& reason,
                      const engine::Ref<engine::SceneObject>& stunEffect) override {
        if (this->CCImmune()) return;
        constexpr float kNearlyStill = 0.01f;  // part of the usual speed
        Base::FreezeZombie(reason, stunEffect);
        this->SetSlowMotion(kNearlyStill);
    }
    void UnfreezeZombie(const std::string& reason) override {
        this->ResumeSlowMotion();
        Base::UnfreezeZombie(reason);
    }
};

}  // namespace Orvale
