#pragma once

#include "skills/frame/skill_launch.h"

namespace Orvale {

// How a thing of a skill flies.
struct Flight {
    float speed = 12;       // metres a second
    float gains = 0;        // 2 adds twice the present speed in each second; 0 keeps the speed
    float height = 0;       // metres from the straight line to the top of the arc
    float touchRadius = 0;  // metres; the flight ends at the first enemy who is touched. 0 touches nobody
    float turns = 0;        // degrees a second that the thing can turn; 0 lets it turn at once
    float maxSeconds = 10;  // after this time, the flight ends wherever the thing is
};

// A thing that a skill puts into the battle. The routine Live describes its life from beginning to end. When
// Live is over, or the battle, the thing lets go of the enemies whom it holds, and goes back to a pool.
// SkillLaunch::Spawn makes things.
//
//     Routine<> Mine::Live() {
//         co_await Fly(target, {.height = 2});
//         Hit(Targets::InDisc(Position(), 3), 2);
//         co_await Seconds(1);  // its smoke
//     }
class SkillItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init() {}  // a derived class can have an Init with parameters. Spawn passes its last arguments to it
    void End();     // ends the thing at once, without fading
    static void EndAllOf(const PlayerController& player);  // ends all things of this player's skills
    bool IsOut() const { return isOut; }                   // whether the thing is in the battle now

protected:
    virtual engine::Routine<> Live() = 0;
    virtual void OnEnd() {}        // called once at the end, whatever the reason
    virtual void OnBattleEnd() {}  // called before OnEnd if the thing ends with the battle
    // For things that the player holds for the whole battle (see LaunchedSkills): called each time that a hit
    // sets off the skill. `launch` is then that of the new hit.
    virtual void Launched() {}

    // `factor` multiplies the damage of the hit that set off the skill. SkillLaunch::Hit explains the result.
    bool Hit(ZombieBase& enemy, float factor = 1, HitOptions how = {}) const;
    void Hit(const Targets::Zombies& enemies, float factor = 1, HitOptions how = {}) const;
    bool Hold(ZombieBase& enemy, const Orvale::Hold& how) { return Holds::Begin(enemy, how, this); }

    // Flies to a place, or follows an enemy. If he dies, the thing flies to where he was last. The result is
    // the enemy whom the thing has touched or reached alive, or nobody.
    engine::Routine<ZombieHandle> Fly(engine::Vec3 to, Flight how = {});
    engine::Routine<ZombieHandle> Fly(ZombieHandle to, Flight how = {});

    std::shared_ptr<SkillLaunch> launch;

private:
    friend struct SkillLaunch;
    void OnDisable() override { Leave(); }
    void Leave();                       // calls OnEnd and lets go of all enemies
    engine::Routine<> Run();            // runs Live, and then ends the thing
    engine::Routine<> EndWithBattle();  // waits for the end of the battle, and then ends the thing
    // Does the work of both Fly functions. `enemy` is empty for a flight to a place.
    engine::Routine<ZombieHandle> FlyAfter(LastPlace to, ZombieHandle enemy, Flight how);

    bool isOut = false;
};

// A thing that also gets a record with the numbers of its skill, and the enemy at whom it is aimed.
template <class SkillSet>
class SkillItemWith : public SkillItem {
public:
    void Init(const SkillSet& record, const ZombieHandle& enemy = {}) { set = record, target = enemy; }

protected:
    SkillSet set;
    ZombieHandle target;
};

// A mark above an enemy, which follows him. It bursts when its time is over or the enemy dies. The skill can
// pass a function that is called then, or derive a class from this one. SkillLaunch::Mark makes marks.
class SkillMark : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& marked, const SkillLaunch::MarkEnds& then, float seconds);
    void Burst();                 // lets the mark burst at once
    void Renew(float seconds);    // sets a new time from now on; 0 sets no time
    void Expire() { until = 0; }  // ends the time. The mark bursts in one of the next frames
    const ZombieHandle& Enemy() const { return enemy; }

protected:
    // `place` is at the enemy's feet. `enemy` is null if he has died.
    virtual void OnBurst(engine::Vec3 /*place*/, ZombieBase* /*enemy*/) {}
    float Left() const;  // seconds until the time is over
    engine::Routine<> Live() override;
    void OnLateFrame() override;
    bool IsDue() const;  // whether the time is over or the enemy has died

private:
    ZombieHandle enemy;
    SkillLaunch::MarkEnds then;  // called when the mark bursts
    float until = 0;             // the game time at which the mark bursts
    LastPlace feet;              // where the enemy is, or was when he died
};

}  // namespace Orvale
