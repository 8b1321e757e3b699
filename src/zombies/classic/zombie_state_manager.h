#pragma once

#include "terms/anim_attack_type.h"
#include "terms/anim_skill.h"
#include "terms/appearance_type.h"
#include "terms/zombie_part.h"
#include "terms/zombie_state.h"

namespace Orvale {

class ZombieBase;

// What a classic enemy is busy with, and may not be taken out of.
DESCRIBED_ENUM(AnimLock, int, None = 0, BeHitting = 1, BeingDead = 2, Attacking = 4, ChangingState = 8,
               Disappear = 16, Appear = 32, Jumping = 64, Howl = 96, HowlBack = 112, All = 127)
ENUM_FLAGS(AnimLock)

// Turns what a classic enemy wants to do into clips. There is no classic kind yet, and so no manager.
class ZombieStateManager {
public:
    enum class Style {
        Other,
        Walk,
        Crawl,
        Ceiling,
        Boss,
        Butcher,
        Dog,
        Desmodus,
        Boomer,
        Toad,
        Scientist,
        Athlete
    };

    virtual ~ZombieStateManager() = default;
    virtual void SetHandler(ZombieBase& zombie) = 0;
    virtual void ReuseHandler(ZombieBase& zombie) = 0;
    virtual void Deactive() = 0;

    virtual void Appear(AnimAppearType type) = 0;
    virtual void Idle() = 0;
    virtual void Move() = 0;
    virtual void Jump() = 0;
    virtual void Attack(AnimAttackType type) = 0;
    virtual void Throw(AnimAttackType type) = 0;
    virtual void Buff(AnimAttackType type) = 0;
    virtual void BeHit(ZombiePart part, AnimSkill skill, bool isExplode) = 0;
    virtual void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength) = 0;
    virtual void SetMoveSpeed(float speed) = 0;
    virtual void SetAnimationSpeed(float factor) = 0;

    bool IsLocked(AnimLock locks) const { return Has(curLock, locks); }
    void Unlock(AnimLock locks) { curLock &= ~locks; }

    Style style = Style::Other;
    ZombieState currentState = ZombieState::None, nextState = ZombieState::None;
    AnimLock curLock = AnimLock::None;
    bool BeHitByFire = false;
};

}  // namespace Orvale
