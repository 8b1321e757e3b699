#pragma once

#include "zombies/zombie_base.h"

namespace engine {
class Animator;
}

namespace Orvale {

struct BossActionRecord;

constexpr int kGiantAgent = 3;  // their place in assets/Navigation.json

// The last seconds of a boss, counted from his death. Below 0: never.
struct BossEnd {
    float blast;        // nothing hurts the player from then on
    float removal;      // of his body
    float result = -1;  // below 0: the battle goes on until no enemy is left
};

// What all bosses share, however they are driven:
//
//     Join          while he is prepared: he is the battle's boss, and has the bar
//     Watch         his entrance: the player steps back, has no controls and looks at him
//     BeginFight    the controls come back, and a raid's time begins to run
//     Fall          his end
//
// The component BossLook shows where he is open; docs/bosses.md tells how one is added.
namespace BossFrame {

void Join(ZombieBase& boss);
void Watch(ZombieBase& boss);
void BeginFight();
void Tread(ZombieBase& boss, float delay = 0);  // a step or a landing that the player feels
void SoundBlow();                               // of one who has no sounds of his own for that
void Fall(ZombieBase& boss, const BossEnd& end);
bool MayEnter(const ZombieBase& boss, ZombieState state);  // the dead enter no state but that of their death
bool IsEscortLeft();                  // then the player goes on firing when the boss is dead
float HealthShare(ZombieBase& boss);  // what his phases go by: of a raid's boss it is the time that is left
// The weak point that a shot meets first, also behind an arm or where his head is in its way.
engine::Ref<ZombiePartDetectOnHit> OpenPartInLine(ZombieBase& boss, engine::Vec3 from, engine::Vec3 to,
                                                  float radius);
bool CheckOpenPart(ZombieBase& boss, ZombieBase::BulletLine& line);  // that part first, then all others
void KeepPace(ZombieBase& boss, engine::Animator& animator);  // his clips, with his speed, for this life
// Of his action at his level; an error without a row.
const BossActionRecord* NumbersOf(const ZombieBase& boss, int action);
void SetVisible(ZombieBase& boss, bool isVisible);
// So many bolts, or one when something stands in their way: then it is false.
bool StrikeWithLightning(const std::string& bolt, int count, engine::Vec3 from, engine::Vec3 to);

}  // namespace BossFrame

// A boss of that base who stands still with all that he throws, while he is frozen or stunned.
template <class Base>
class HoldsStill : public Base {
public:
    void FreezeZombie(const std::string& reason,
                      const engine::Ref<engine::SceneObject>& stunEffect) override {
        if (this->CCImmune()) return;
        Base::FreezeZombie(reason, stunEffect);
        this->SetSlowMotion(0.01f);
    }
    void UnfreezeZombie(const std::string& reason) override {
        this->ResumeSlowMotion();
        Base::UnfreezeZombie(reason);
    }
};

}  // namespace Orvale
