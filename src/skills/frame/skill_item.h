#pragma once

#include "skills/frame/skill_launch.h"

namespace Orvale {

// How a thing flies, in metres and seconds.
struct Flight {
    float speed = 12;
    float gains = 0;   // it flies so many times as fast again each second
    float height = 0;  // of its arc
    float meets = 0;   // so thick it is: it ends at the first enemy whom it touches
    float turns = 0;   // degrees a second, when it can't follow at once
    float most = 10;   // seconds, wherever it is by then
};

// A thing that a skill puts into the battle. Live tells its life, from one wait to the next; when that ends,
// or the battle, it goes back to the gun's pool and lets go of whom it holds.
//
//     Routine<> Mine::Live() {
//         co_await Fly(target, {.height = 2});
//         Hit(Targets::InDisc(Position(), 3), 2);
//         co_await Seconds(1);  // its smoke
//     }
class SkillItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init() {}  // its own Init takes what Spawn is given
    void End();     // at once
    static void EndAllOf(const PlayerController& player);
    bool IsOut() const { return isOut; }

protected:
    virtual engine::Routine<> Live() = 0;
    virtual void OnEnd() {}        // once, whatever has ended it
    virtual void OnBattleEnd() {}  // just before it ends with the battle
    // Of one that its player holds for the battle: at each launch, also the first. `launch` is the new one.
    virtual void Launched() {}

    bool Hit(ZombieBase& enemy, float factor = 1, HitOptions how = {}) const;
    void Hit(const Targets::Zombies& enemies, float factor = 1, HitOptions how = {}) const;
    bool Hold(ZombieBase& enemy, const Orvale::Hold& how) { return Holds::Begin(enemy, how, this); }

    // To a place or after an enemy, and to where he was last if he dies. Gives whom it has met, if anybody.
    engine::Routine<ZombieHandle> Fly(engine::Vec3 to, Flight how = {});
    engine::Routine<ZombieHandle> Fly(ZombieHandle to, Flight how = {});

    std::shared_ptr<SkillLaunch> launch;

private:
    friend struct SkillLaunch;
    void OnDisable() override { Leave(); }
    void Leave();
    engine::Routine<> Run();
    engine::Routine<> EndWithBattle();
    engine::Routine<ZombieHandle> FlyAfter(LastPlace to, ZombieHandle enemy, Flight how);

    bool isOut = false;
};

// One with a record of the skill, and somebody whom it is for.
template <class SkillSet>
class SkillItemWith : public SkillItem {
public:
    void Init(const SkillSet& record, const ZombieHandle& enemy = {}) { set = record, target = enemy; }

protected:
    SkillSet set;
    ZombieHandle target;
};

// Rides above an enemy; SkillLaunch::Mark makes it. One that does more than to tell of its end derives from
// it.
class SkillMark : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& marked, const SkillLaunch::MarkEnds& then, float seconds);
    void Burst();
    void Renew(float seconds);     // from now on; 0: until something ends it
    void EndTime() { until = 0; }  // so that it bursts, as soon as it may
    const ZombieHandle& Enemy() const { return enemy; }

protected:
    virtual void OnBurst(engine::Vec3 /*place*/, ZombieBase* /*enemy*/) {}
    float Left() const;  // seconds
    engine::Routine<> Live() override;
    void OnLateFrame() override;
    bool IsDue() const;  // his death, or its time

private:
    ZombieHandle enemy;
    SkillLaunch::MarkEnds then;
    float until = 0;
    LastPlace feet;
};

}  // namespace Orvale
