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

// What a classic enemy is busy with, and may not be taken out of. Disappear is held while it climbs or jumps.
DESCRIBED_ENUM(AnimLock, int, None = 0, BeHitting = 1, BeingDead = 2, Attacking = 4, ChangingState = 8,
               Disappear = 16, Appear = 32, Jumping = 64, Howl = 96, HowlBack = 112, All = 127)
ENUM_FLAGS(AnimLock)

// These numbers stand in the transition tables.
DESCRIBED_ENUM(StateManagerID, int, None = 0, Normal = 1, Crawl = 2, BringShield = 3, Fly = 4,
               CrawlCeiling = 5, Boss = 6, Dog = 7, Desmodus = 8, Boomer = 9, Troll = 10, Toad = 11,
               Butcher = 12, Scientist = 13, Chief = 14, Queen = 14, Athlete = 15)
DESCRIBED_ENUM(AnimMoveType, int, None = 0, MoveWalk1 = 1, MoveWalk2 = 2, MoveWalk3 = 3, MoveWalkFast1 = 4,
               MoveWalkFast2 = 5, MoveWalkFast3 = 6, MoveRun1 = 7, MoveRun2 = 8, MoveRun3 = 9,
               MoveRunAttack = 10, MoveRushAttack = 11)
DESCRIBED_ENUM(AnimDeadType, int, None = 0, DeadHeadType1 = 1, DeadHeadType2 = 2, DeadHeadType3 = 3,
               DeadBodyUpperType1 = 4, DeadBodyUpperType2 = 5, DeadBodyUpperType3 = 6, DeadExplosion = 7)

// What the names of a set's states mean to an enemy.
class StateNames {
public:
    using Names = std::initializer_list<std::string_view>;
    StateNames& Add(ZombieState state, Names names, std::string_view prefix = {});
    // The prefix with each of the eleven parts, with Fire, Ice and Lightning, and with these.
    StateNames& AddParts(ZombieState state, std::string_view prefix, Names more = {});
    ZombieState Of(std::string_view name) const;  // None for one that it does not know

private:
    std::map<std::string, ZombieState, std::less<>> states;
};

// Turns what a classic enemy wants to do into variables of its animation tables, and the states that they
// report into `currentState`. A request that meets a lock is dropped; a lock is released when the idle state
// follows the clip that held it. A kind gives its names, and overrides the few things that differ.
class ZombieStateManager : public std::enable_shared_from_this<ZombieStateManager> {
public:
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
    static constexpr float MAX_LOCK_TIME_ON_IDLE = 5;

    virtual ~ZombieStateManager() = default;
    void SetHandler(ZombieBase& zombie);
    void ReuseHandler(ZombieBase& zombie);
    void Deactive();

    // ---- Requests
    virtual void Idle() { RequestPlain(ZombieState::Idle); }
    virtual void Move() { RequestPlain(ZombieState::Move); }
    virtual void Attack(AnimAttackType atType) { RequestAttack(ZombieState::Attack, atType); }
    virtual void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode);
    virtual void Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength);
    virtual void Appear(AnimAppearType apType);
    virtual void SetMoveSpeed(float speed) { WriteFloat("Speed", speed); }
    void SetAnimationSpeed(float animSp);
    void UpdateState();  // writes `nextState` and what belongs to it

    // ---- Requests that only some kinds hear
    virtual void Throw(AnimAttackType) {}
    virtual void Buff(AnimAttackType) {}
    virtual void Jump() {}
    virtual void ClimbUp() {}
    virtual void ClimbDown() {}
    virtual void LieDown() {}
    virtual void StandUp() {}
    virtual void SetMoveType() {}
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
    bool IsLock(AnimLock m) const { return Has(curLock, m); }
    bool IsLock();  // any, after AutoUnlock

    static bool IsZombiePart(ZombiePart p) { return Has(p, ~ZombiePart::Shield); }
    static int GetPartNum(ZombiePart p);

    const Style style;
    ZombieBase* zombie = nullptr;
    std::shared_ptr<AnimationManager> animManager;
    StateManagerID currentStateManager = StateManagerID::None, nextStateManager = StateManagerID::None;
    ZombieState prevState = ZombieState::None, currentState = ZombieState::None,
                nextState = ZombieState::None;
    AnimAttackType attackType = AnimAttackType::None;
    AnimAppearType appearType = AnimAppearType::None;
    AnimMoveType moveType = AnimMoveType::None;
    AnimDeadType deadType = AnimDeadType::None;
    ZombiePart actionPart = ZombiePart::None;
    AnimSkill actionSkill = AnimSkill::None;
    AnimStrength actionStrength = AnimStrength::Normal;
    AnimationInfo currentAnimationInfo;
    AnimLock curLock = AnimLock::None;
    bool BeHitByFire = false;

protected:
    ZombieStateManager(Style style, StateManagerID id, AnimGlobalState set, const StateNames& names)
        : style(style), id(id), set(set), names(names) {}

    virtual AnimGlobalState SetFor(const ZombieBase&) const { return set; }
    virtual void InitCurrentLayer();
    virtual void OnIdleAfter(const AnimationInfo& previous);
    virtual void StripGear();  // in death

    void Request(ZombieState state);
    void RequestPlain(ZombieState state, AnimLock takes = AnimLock::None);
    void RequestUnlocked(ZombieState state);
    void RequestAttack(ZombieState state, AnimAttackType atType);
    void RequestChange(StateManagerID next);
    bool AdmitsHit(ZombiePart part, AnimSkill skill) const;
    void RequestDeath(ZombiePart part, AnimSkill skill, AnimStrength strength);
    void AppearLocked(AnimAppearType apType);  // until its clip is over
    void Record(ZombieState state) { prevState = std::exchange(currentState, state); }
    void WaitZbForAttackDone();
    void BecomeCrawler();
    static bool IsLegBlownOff(ZombiePart part, bool isExplode);

    template <class Number>
    void Write(std::string_view variable, Number value) {
        if (animManager) animManager->SetInteger(variable, static_cast<int>(value));
    }
    void WriteFloat(std::string_view variable, float value) {
        if (animManager) animManager->SetFloat(variable, value);
    }

    static constexpr AnimLock kBusy = AnimLock::ChangingState | AnimLock::Disappear | AnimLock::Appear;

private:
    void BeginLife();
    void AutoUnlock();  // releases what is held after 5 s of standing; each question counts a frame
    void WriteAction();
    void ClearAction();

    const StateManagerID id;
    const AnimGlobalState set;
    const StateNames& names;
    float countLockOnIdle = 0;
};

}  // namespace Orvale
