// Skills that leave one thing after another, each at another enemy: falling stars, dragons, suns and axes.
// thrown_item.h explains these things and their strokes.

#include <algorithm>

#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

// ---- Stars that fall far apart. Each star strikes, and then burns on the ground. This fire draws enemies
// in.

class FallingStarItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    // The fire kills an enemy as soon as he has only a fifth of his health left. A boss can't be killed like
    // this: from that point on, the fire doesn't hurt him at all.
    void Tick(ZombieBase& enemy, const HitOptions& how) override {
        constexpr double kNearlyDead = 0.2;  // the part of his health that is left
        HitOptions blow = how;
        blow.kills = enemy.CurTotalHP() <= kNearlyDead * enemy.TotalHP();
        if (blow.kills && enemy.IsBossType()) return;
        ThrownItem::Tick(enemy, blow);
    }
    void OnFrame() override {
        constexpr float kPull = 1.8f;  // metres a second
        constexpr float kNearest = 1;  // metres; closer enemies are not drawn any further
        if (IsWearingDown()) Holds::DrawIn(Reached(), Position(), kPull, kNearest);
    }
};
DESCRIBE(FallingStarItem)

class FallingStarSkill : public ThrownSkill<DamageType::FallingStar> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        first = {};
        ThrownSkill::ActiveSkill(manager, hit);
    }
    // The second star falls on the enemy who is nearest to the first star's enemy, but out of the reach of
    // the first star. Enemies within its reach count as 40 metres farther away, so they are only chosen if
    // nobody else is near.
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        constexpr float kReach = 10, kPenalty = 4 * kReach;  // metres
        Targets::Zombies others = Targets::All();
        std::erase_if(others, [&](const auto& enemy) { return ZombieHandle(enemy) == first; });
        if (!first || others.empty()) {
            const Ref<ZombieBase> next = taken.NextOrRandom(Targets::All(), from);
            first = next;
            return next;
        }
        return *std::ranges::min_element(others, {}, [&](const auto& enemy) {
            const float distance = Distance(enemy->Position(), first->Position());
            return distance + (distance <= kReach ? kPenalty : 0);
        });
    }
    ZombieHandle first;  // the enemy of the first star
};
DESCRIBE(FallingStarSkill, _skillSets, things)

// ---- Dragons that follow their enemy, and then burst into flames

class DragoonLoreItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    void OnFrame() override {
        const bool isBeforeExplosion = stroke == 0 && !IsWearingDown();
        if (isBeforeExplosion) Follow();
    }
};
DESCRIBE(DragoonLoreItem)

class DragoonLoreSkill : public ThrownSkill<DamageType::DragoonLore> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(DragoonLoreSkill, _skillSets, things)

// ---- Suns that explode. Some burn enemies, some freeze them, and some do both. The skill's template has all
// their values.

class NewDawnSkill : public ThrownSkill<DamageType::NewDawn> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(NewDawnSkill, _skillSets, things)

// ---- An axe that whirls at an enemy's place. Whoever has touched it once takes damage until it stops, even
// when he walks away. With the third skill set (see SkillFamily), the axe explodes at its end and throws
// everybody nearby into the air.

class BattlefurySkill : public ThrownSkill<DamageType::Battlefury> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return true; }  // even if no enemy is left
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        return taken.NextOrFirst(Targets::All(), from);
    }
};
DESCRIBE(BattlefurySkill, _skillSets, things)

}  // namespace Orvale
