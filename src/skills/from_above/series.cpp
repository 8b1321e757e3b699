// Skills whose things come one after another, each at somebody else.

#include <algorithm>

#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

// ---- Stars fall far apart. Each strikes, and then burns the ground, which draws in whoever stands on it.

class FallingStarItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    // Who is nearly dead is done for. A boss is not, but he no longer feels it.
    void Tick(ZombieBase& enemy, const HitOptions& how) override {
        constexpr double kNearlyDead = 0.2;
        HitOptions blow = how;
        blow.kills = enemy.CurTotalHP() <= kNearlyDead * enemy.TotalHP();
        if (!blow.kills || !enemy.IsBossType()) ThrownItem::Tick(enemy, blow);
    }
    void OnFrame() override {
        constexpr float kPull = 1.8f, kNear = 1;
        if (IsWearingDown()) Holds::DrawIn(Reached(), Position(), kPull, kNear);
    }
};
DESCRIBE(FallingStarItem)

class FallingStarSkill : public ThrownSkill<DamageType::FallingStar> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        first = {};
        ThrownSkill::ActiveSkill(manager, hit);
    }
    // The next one falls near the first enemy, but rather not on those whom his star reaches, too.
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        constexpr float kReach = 10, kSpread = 4 * kReach;
        Targets::Zombies others = Targets::All();
        std::erase_if(others, [&](const auto& enemy) { return ZombieHandle(enemy) == first; });
        if (!first || others.empty()) {
            const Ref<ZombieBase> next = taken.Next(Targets::All(), from);
            first = next;
            return next;
        }
        return *std::ranges::min_element(others, {}, [&](const auto& enemy) {
            const float way = Distance(enemy->Position(), first->Position());
            return way + (way <= kReach ? kSpread : 0);
        });
    }
    ZombieHandle first;
};
DESCRIBE(FallingStarSkill, _skillSets, things)

// ---- Dragons that hunt their enemy before they burst into flames

class DragoonLoreItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    void OnFrame() override {
        if (stroke == 0 && !IsWearingDown()) Follow();
    }
};
DESCRIBE(DragoonLoreItem)

class DragoonLoreSkill : public ThrownSkill<DamageType::DragoonLore> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(DragoonLoreSkill, _skillSets, things)

// ---- Suns that pulse, burst, burn and freeze

class NewDawnSkill : public ThrownSkill<DamageType::NewDawn> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(NewDawnSkill, _skillSets, things)

// ---- An axe that whirls where an enemy stands. It forgets nobody who has touched it, and at last tosses
// all.

class BattlefurySkill : public ThrownSkill<DamageType::Battlefury> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return true; }
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        return taken.NextOrFirst(Targets::All(), from);
    }
};
DESCRIBE(BattlefurySkill, _skillSets, things)

}  // namespace Orvale
