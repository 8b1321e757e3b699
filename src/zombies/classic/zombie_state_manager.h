#pragma once

#include <initializer_list>
#include <map>
#include <memory>
#include <string>

#include "terms/anim_attack_type.h"
#include "terms/anim_skill.h"
#include "terms/appearance_type.h"
#include "terms/zombie_part.h"
#include "terms/zombie_state.h"
#include "zombies/classic/animation/animation_manager.h"

namespace Orvale {

class ZombieBase;

// What a classic enemy is doing that nothing else may interrupt. ZombieStateManager drops requests that meet
// a lock. ChangingState means that he loses a leg or his shield, and another state manager will take over.
// Disappear means that he climbs or jumps, and BeHitting that he flinches. Nothing uses Howl and HowlBack,
// whose numbers are combinations of other locks.
DESCRIBED_ENUM(AnimLock, int, None = 0, BeHitting = 1, BeingDead = 2, Attacking = 4, ChangingState = 8,
               Disappear = 16, Appear = 32, Jumping = 64, Howl = 96, HowlBack = 112, All = 127)
ENUM_FLAGS(AnimLock)

// The kind of state manager, as a number of the transition tables. Chief and Queen share a number.
DESCRIBED_ENUM(StateManagerID, int, None = 0, Normal = 1, Crawl = 2, BringShield = 3, Fly = 4,
               CrawlCeiling = 5, Boss = 6, Dog = 7, Desmodus = 8, Boomer = 9, Troll = 10, Toad = 11,
               Butcher = 12, Scientist = 13, Chief = 14, Queen = 14, Athlete = 15)
// The clip with which an enemy walks or runs, and the one with which he dies. The tables contain these
// numbers, too.
DESCRIBED_ENUM(AnimMoveType, int, None = 0, MoveWalk1 = 1, MoveWalk2 = 2, MoveWalk3 = 3, MoveWalkFast1 = 4,
               MoveWalkFast2 = 5, MoveWalkFast3 = 6, MoveRun1 = 7, MoveRun2 = 8, MoveRun3 = 9,
               MoveRunAttack = 10, MoveRushAttack = 11)
DESCRIBED_ENUM(AnimDeadType, int, None = 0, DeadHeadType1 = 1, DeadHeadType2 = 2, DeadHeadType3 = 3,
               DeadBodyUpperType1 = 4, DeadBodyUpperType2 = 5, DeadBodyUpperType3 = 6, DeadExplosion = 7)

// Tells what a state of the animation tables means. For example, "Attack.LeftHandUp" is ZombieState::Attack.
class StateNames {
public:
    using Names = std::initializer_list<std::string_view>;
    // Every name is written without `prefix`, such as "LeftHandUp" with the prefix "Attack.".
    StateNames& Add(ZombieState state, Names names, std::string_view prefix = {});
    // Adds a name for each of the eleven body parts, for Fire, Ice and Lightning, and all names of `more`.
    StateNames& AddParts(ZombieState state, std::string_view prefix, Names more = {});
    ZombieState Of(std::string_view name) const;  // None for an unknown name

private:
    std::map<std::string, ZombieState, std::less<>> states;
};

// Stands between a classic enemy and his animation tables (docs/enemy_kinds.md):
//
//     the enemy calls Attack  ->  the manager writes variables  ->  the tables choose a clip
//     `currentState` is Attack  <-  OnStateChanged  <-  the clip begins
//
// Most requests take a lock (AnimLock). As long as the enemy holds it, most other requests are dropped. The
// lock is released when the clip has ended and the enemy is idle again.
//
// Each kind of enemy has a derived class. It gives the names of its states, and overrides what is different.
class ZombieStateManager : public std::enable_shared_from_this<ZombieStateManager> {
public:
    // The derived class. Unlike StateManagerID, this isn't written to the tables, and it never changes.
    enum class Style {
        Other,
        Walk,
        Crawl,
        Shield,
        Ceiling,
        Boss,
        Butcher,
        Dog,
        Desmodus,
        Boomer,
        Toad,
        Troll,
        Scientist,
        Athlete
    };
    static constexpr float MAX_LOCK_TIME_ON_IDLE = 5;  // seconds

    virtual ~ZombieStateManager() = default;
    void SetHandler(ZombieBase& zombie);    // begins to lead this enemy
    void ReuseHandler(ZombieBase& zombie);  // like SetHandler, if this manager has led the enemy before
    void Deactive();                        // stops the enemy's clips

    // ---- Requests
    virtual void Idle() { RequestPlain(ZombieState::Idle); }
    virtual void Move() { RequestPlain(ZombieState::Move); }
    virtual void Attack(AnimAttackType atType) { RequestAttack(ZombieState::Attack, atType); }
    virtual void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode);
    virtual void Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength);
    virtual void Appear(AnimAppearType apType);
    virtual void SetMoveSpeed(float speed) { WriteFloat("Speed", speed); }
    void SetAnimationSpeed(float animSp);  // 1 is the usual speed
    void UpdateState();  // carries out the request in `nextState`: writes it and its details to the tables

    // ---- Requests that most kinds ignore. Those from HowlBack to ResetRoute are only for the Troll:
    // ZombieTroll describes them.
    virtual void Throw(AnimAttackType) {}
    virtual void Buff(AnimAttackType) {}
    virtual void Jump() {}
    virtual void ClimbUp() {}
    virtual void ClimbDown() {}
    virtual void LieDown() {}
    virtual void StandUp() {}
    virtual void SetMoveType() {}  // nobody calls this today
    virtual void Howl() {}
    virtual void HowlBack() {}
    virtual void WaitingToAttack() {}
    virtual void Run() {}
    virtual void Increase() {}
    virtual void PowHit() {}
    virtual void PowFail() {}
    virtual void MoveBack() {}
    virtual void ResetRoute() {}

    virtual void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current);

    // ---- Locks
    void SetLock(AnimLock m) { curLock |= m; }
    void UnLock(AnimLock m) { curLock = curLock & ~m & AnimLock::All; }
    void LockAll() { curLock = AnimLock::All; }
    void UnLockAll() { curLock = AnimLock::None; }
    bool IsLock(AnimLock m) const { return Has(curLock, m); }  // whether the enemy holds one of these locks
    // Whether the enemy holds any lock. Unlike the other IsLock, this one first calls AutoUnlock.
    bool IsLock();

    static bool IsZombiePart(ZombiePart p) { return Has(p, ~ZombiePart::Shield); }  // anything but the shield
    // The number of a body part in the tables, from 1 for the head to 11. 0 is no part. Hats and the like
    // count as the head.
    static int GetPartNum(ZombiePart p);

    const Style style;
    ZombieBase* zombie = nullptr;
    std::shared_ptr<AnimationManager> animManager;
    // `nextStateManager` is the kind of manager that will take over, or None.
    StateManagerID currentStateManager = StateManagerID::None, nextStateManager = StateManagerID::None;
    // The states of the last two clips, and the request that is carried out next. Some enemies set
    // `prevState` to `currentState`, to mark a change as handled.
    ZombieState prevState = ZombieState::None, currentState = ZombieState::None,
                nextState = ZombieState::None;
    // Details of the requests: the clip to play, and the hit at which the enemy flinches or dies.
    AnimAttackType attackType = AnimAttackType::None;
    AnimAppearType appearType = AnimAppearType::None;
    AnimMoveType moveType = AnimMoveType::None;
    AnimDeadType deadType = AnimDeadType::None;
    ZombiePart actionPart = ZombiePart::None;
    AnimSkill actionSkill = AnimSkill::None;
    AnimStrength actionStrength = AnimStrength::Normal;
    AnimationInfo currentAnimationInfo;
    AnimLock curLock = AnimLock::None;
    bool BeHitByFire = false;  // whether the enemy flinches because he burns

protected:
    ZombieStateManager(Style style, StateManagerID id, AnimGlobalState set, const StateNames& names)
        : style(style), id(id), set(set), names(names) {}

    virtual AnimGlobalState SetFor(const ZombieBase&) const { return set; }  // the tables of this enemy
    virtual void InitCurrentLayer();                          // writes all variables at the start of a life
    virtual void OnIdleAfter(const AnimationInfo& previous);  // the enemy is idle again after this state
    virtual void StripGear();                                 // a dead enemy loses his hat and shield

    void Request(ZombieState state);  // passes on the request in spite of all locks
    // The next three functions do nothing while the enemy holds a lock. RequestPlain also does nothing if
    // `nextState` has another request. `takes` is the lock that the new request takes.
    void RequestPlain(ZombieState state, AnimLock takes = AnimLock::None);
    void RequestUnlocked(ZombieState state);
    void RequestAttack(ZombieState state, AnimAttackType atType);
    // Asks for the clip after which another manager takes over.
    void RequestChange(StateManagerID next);
    bool AdmitsHit(ZombiePart part, AnimSkill skill) const;  // whether the enemy may flinch at this hit now
    void RequestDeath(ZombiePart part, AnimSkill skill, AnimStrength strength);
    void AppearLocked(AnimAppearType apType);  // holds the lock Appear until the clip of his entrance is over
    // Notes the state of the clip that has begun.
    void Record(ZombieState state) { prevState = std::exchange(currentState, state); }
    void WaitZbForAttackDone();  // begins the pause before his next attack
    void BecomeCrawler();        // ZombieCrawlStateManager takes over
    static bool IsLegBlownOff(ZombiePart part, bool isExplode);

    template <class Number>
    void Write(std::string_view variable, Number value) {
        if (animManager) animManager->SetInteger(variable, static_cast<int>(value));
    }
    void WriteFloat(std::string_view variable, float value) {
        if (animManager) animManager->SetFloat(variable, value);
    }

    // While an enemy holds one of these locks, he doesn't flinch. If he dies, the clip doesn't depend on the
    // part that was hit.
    static constexpr AnimLock kBusy = AnimLock::ChangingState | AnimLock::Disappear | AnimLock::Appear;

private:
    void BeginLife();
    void AutoUnlock();   // releases locks that an idle enemy holds for too long
    void WriteAction();  // writes the hit at which he flinches or dies
    void ClearAction();  // forgets this hit

    const StateManagerID id;
    const AnimGlobalState set;  // the animation tables of this kind
    const StateNames& names;
    float countLockOnIdle = 0;  // seconds of being idle since AutoUnlock has last released a lock
};

}  // namespace Orvale
