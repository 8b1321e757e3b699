#pragma once

#include "engine/core/enum_info.h"
#include "terms/skill_type.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/zombie_hit.h"

namespace Orvale {

class ZombieBase;
struct SpecialBullet;

// The armour of Rocky and the Troll. It takes the damage of each hit for the boss, and loses as many points.
// But it doesn't lose them at once: they run out over the next moments.
class SoakingArmour {
public:
    // An empty armour is in the state NoneArmor for one step. Then it either grows again (RegenArmor) or
    // stays empty (None).
    DESCRIBED_NESTED_ENUM(eBossState, int, HaveArmor = 0, NoneArmor = 1, RegenArmor = 2, None = 3)

    void Fill(double points);
    double Soak(double damage);  // gives the damage that the armour doesn't take
    // Must be called in each step. Gives true once, right after the armour was emptied. The empty armour then
    // regains `regained` points a second, and protects the boss again when it is full. If `regained` is 0, it
    // stays empty until the next call of Fill.
    bool Update(float seconds, double regained);
    double Left() const { return state == eBossState::HaveArmor ? currentArmor : 0; }
    float Share() const { return static_cast<float>(currentArmor) / static_cast<float>(armor); }
    eBossState State() const { return state; }

private:
    double armor = 1, currentArmor = 0;  // points of the full armour, and those that are left
    double reducedamage = 0;             // damage that was taken, but not yet subtracted from `currentArmor`
    eBossState state = eBossState::HaveArmor;
};

// Applies the rules of two special missions to a hit on such a boss. In one of them, the hit may heal him
// instead. Then the result is true, and the hit must have no other effect.
bool ApplyPainRules(ZombieBase& boss, const PartHit& hit);

// Gives this armour to an enemy's class. With `isPiercedByBones`, the skill BoneCorpse goes through the
// armour.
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
        // Grenades and fire always take a fifth of his health, no matter how strong they are.
        if (hit.skillType == Skill_Type::Fire) hit.damage = this->totalHP * 20 / 100;
        isPiercing = isPiercedByBones && hit.skillType == Skill_Type::BoneCorpse;
        Base::BeHitSkill(hit);
        isPiercing = false;
    }
    void DeadDone(float) override {}  // BossFrame::Fall removes him

protected:
    // The lock keeps the boss from flinching. He only staggers when his armour is empty.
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
    bool isPiercing = false;  // whether the present hit goes through the armour
};

}  // namespace Orvale
