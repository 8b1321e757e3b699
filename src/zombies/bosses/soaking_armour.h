#pragma once

#include "engine/core/enum_info.h"
#include "terms/skill_type.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/zombie_hit.h"

namespace Orvale {

class ZombieBase;
struct SpecialBullet;

// The armour of the first bosses. It soaks a part of each hit, and is worn away by that over the next
// moments.
class SoakingArmour {
public:
    DESCRIBED_NESTED_ENUM(eBossState, int, HaveArmor = 0, NoneArmor = 1, RegenArmor = 2, None = 3)

    void Fill(double points);
    double Soak(double damage);  // what goes through
    // True in the step after it was emptied. It grows by so much a second; by 0 only Fill brings it back.
    bool Update(float seconds, double regained);
    double Left() const { return state == eBossState::HaveArmor ? currentArmor : 0; }
    float Share() const { return static_cast<float>(currentArmor) / static_cast<float>(armor); }
    eBossState State() const { return state; }

private:
    double armor = 1, currentArmor = 0, reducedamage = 0;
    eBossState state = eBossState::HaveArmor;
};

// What a bullet does to these bosses under some battle rules: it may heal them. True when the hit ends there.
bool ApplyPainRules(ZombieBase& boss, const PartHit& hit);

// An enemy of that base with such armour. A grenade always takes a fifth of his health, however strong it is.
template <class Base, bool isPiercedByBones = false>
class SoaksDamage : public Base {
public:
    using Base::BeHit;
    float ShownArmour() const override { return soaking.Share(); }
    double GetCurArmor() override { return soaking.Left(); }
    void BeHit(PartHit hit) override {
        if (!ApplyPainRules(*this, hit)) Base::BeHit(std::move(hit));
    }
    void BeHitSkill(SkillHit hit) override {
        if (hit.skillType == Skill_Type::Fire) hit.damage = this->totalHP * 20 / 100;
        isPiercing = isPiercedByBones && hit.skillType == Skill_Type::BoneCorpse;
        Base::BeHitSkill(hit);
        isPiercing = false;
    }
    void DeadDone(float) override {}  // BossFrame::Fall removes him

protected:
    // No hit makes him flinch, only what empties his armour.
    void ApplySpecialEffect(const SkillHit& hit) override {
        const AnimLock locks = this->stateManager->curLock;
        this->stateManager->SetLock(AnimLock::BeHitting);
        Base::ApplySpecialEffect(hit);
        this->stateManager->curLock = locks;
    }
    double OnProtect(double damage, ZombiePart, const SpecialBullet&) override {
        return isPiercing ? damage : soaking.Soak(damage);
    }

    SoakingArmour soaking;

private:
    bool isPiercing = false;
};

}  // namespace Orvale
