// A fan of tornadoes rises behind the player and sweeps down the street. Whoever one touches is thrown up and
// hardly moves for a while. Each also lets out scorpions, which leap at enemies and sting.

#include "core/util/geometry.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/companion.h"
#include "skills/frame/skill_family.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct DustDevilSkillSet {
    DESCRIBED_RECORD()
    int amount = 4;
    float sizeMul = 1, sizeMulMax = 1.5f;
    float lifeTime = 5, moveSpeed = 10, angle = 140;  // of the fan
    float damageMultiplier = 20;
    float slowTime = 5, slowMultiplier = 0.01f;
    int scorpionAmount = 2;  // of each tornado
};
DESCRIBE(DustDevilSkillSet, amount, sizeMul, sizeMulMax, lifeTime, moveSpeed, angle, damageMultiplier,
         slowTime, slowMultiplier, scorpionAmount)

class DustDevilScorpion : public Companion {
    DESCRIBED(Companion)
    void Strike(ZombieBase& enemy) override {
        Effect::Play(impactEfx, enemy.Position());
        Hit(enemy, damageMultiplier);
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = slowTime, .strength = slowMultiplier});
    }
    Targets::Zombies Seen() const override { return Targets::Visible(*launch->player); }

    float damageMultiplier = 1.5f, slowTime = 5, slowMultiplier = 0.25f;
    TemplateRef impactEfx;
};
DESCRIBE(DustDevilScorpion, damageMultiplier, slowTime, slowMultiplier, impactEfx)

class DustDevilItem : public SkillItemWith<DustDevilSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAbove = 0.1f, kGrows = 1.5f;
        const Vec3 start = Position();
        Contacts touched;
        Object().SetLocalScale(Vec3::One() * 0.2f);  // they rise beside the player's eye
        Tween::Scale(Object(), Vec3::One() * Random::Range(set.sizeMul, set.sizeMulMax), kGrows);
        bool isAlone = true;
        for (float age = 0; age < set.lifeTime; age += Time::Delta()) {
            const Vec3 next = Targets::GroundPoint(Position() + Vec3::Up() * kAbove) + Object().Forward();
            SetPosition(MoveTowards(Position(), next, set.moveSpeed * Time::Delta()));
            for (const auto& enemy :
                 touched.New(Targets::InDisc(Position(), radius * Object().LocalScale().x))) {
                Strike(*enemy);
                if (std::exchange(isAlone, false)) LetOutScorpions(start);
            }
            co_await NextFrame();
        }
        if (isAlone) LetOutScorpions(start);
    }

    void Strike(ZombieBase& enemy) const {
        constexpr float kInTheAir = 3.25f;
        Effect::Play(impactEfx, enemy.Position());
        Hit(enemy, set.damageMultiplier);
        if (enemy.isDead()) return;
        launch->Hold(enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        if (set.slowTime > 0)
            launch->Hold(enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
    }

    void LetOutScorpions(Vec3 place) const {
        for (int i = 0; i < set.scorpionAmount; ++i)
            launch->Spawn<DustDevilScorpion>(scorpion, place, ZombieHandle());
    }

    float radius = 1.2f;
    TemplateRef impactEfx, scorpion;
};
DESCRIBE(DustDevilItem, radius, impactEfx, scorpion)

class DustDevilSkill : public SkillFamily<DamageType::DustDevil, DustDevilSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        constexpr float kBehind = 6.5f, kRadius = 3.5f;
        const Vec3 forward = player->Object().Forward(), ahead = forward.Flat().Normalized();
        launch->claims.Clear();  // each scorpion goes for somebody else
        for (const Vec3 point : DUtil::GetFanPoints(player->Position() - forward * kBehind, kRadius, ahead,
                                                    currentSkillSet.angle, currentSkillSet.amount))
            launch->Spawn<DustDevilItem>(tornado, {Targets::GroundPoint(point), Rotation::Look(ahead)},
                                         currentSkillSet);
    }

    TemplateRef tornado;
};
DESCRIBE(DustDevilSkill, _skillSets, tornado)

}  // namespace Orvale
