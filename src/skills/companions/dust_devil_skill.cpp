// Some tornadoes rise side by side behind the player and sweep down the street. Enemies whom a tornado
// touches are thrown into the air, and then hardly move for some seconds. Each tornado also releases
// scorpions, which leap at enemies and sting.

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
    int amount = 4;                        // how many tornadoes rise
    float sizeMul = 1, sizeMulMax = 1.5f;  // the smallest and the largest size; each tornado has a random one
    float lifeTime = 5, moveSpeed = 10;    // seconds, and metres a second
    float angle = 140;                     // the tornadoes rise on an arc of this many degrees
    float damageMultiplier = 20;           // times the damage of the gun's hit that has set off the skill
    float slowTime = 5, slowMultiplier = 0.01f;  // seconds, and what is left of an enemy's speed
    int scorpionAmount = 2;                      // scorpions of each tornado
};
DESCRIBE(DustDevilSkillSet, amount, sizeMul, sizeMulMax, lifeTime, moveSpeed, angle, damageMultiplier,
         slowTime, slowMultiplier, scorpionAmount)

// A scorpion, which leaps at enemies and slows them down.
class DustDevilScorpion : public Companion {
    DESCRIBED(Companion)
    void Strike(ZombieBase& enemy) override {
        Effect::Play(impactEfx, enemy.Position());
        Hit(enemy, damageMultiplier);
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = slowTime, .strength = slowMultiplier});
    }
    Targets::Zombies Seen() const override { return Targets::Visible(*launch->player); }

    float damageMultiplier = 1.5f;               // times the damage of the hit that has set off the skill
    float slowTime = 5, slowMultiplier = 0.25f;  // seconds, and what is left of an enemy's speed
    TemplateRef impactEfx;
};
DESCRIBE(DustDevilScorpion, damageMultiplier, slowTime, slowMultiplier, impactEfx)

// A tornado.
class DustDevilItem : public SkillItemWith<DustDevilSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAbove = 0.1f;  // metres
        constexpr float kSmall = 0.2f;  // size at first; a large tornado beside the player would hide much
        constexpr float kGrows = 1.5f;  // seconds
        const Vec3 start = Position();
        Contacts touched;
        Object().SetLocalScale(Vec3::One() * kSmall);
        Tween::Scale(Object(), Vec3::One() * Random::Range(set.sizeMul, set.sizeMulMax), kGrows);
        bool hasScorpions = true;  // the tornado releases them at its first enemy, or else at its end
        for (float age = 0; age < set.lifeTime; age += Time::Delta()) {
            // The ground a metre ahead.
            const Vec3 next = Targets::StandingPoint(Position() + Vec3::Up() * kAbove) + Object().Forward();
            SetPosition(MoveTowards(Position(), next, set.moveSpeed * Time::Delta()));
            for (const auto& enemy :
                 touched.New(Targets::InDisc(Position(), radius * Object().LocalScale().x))) {
                Strike(*enemy);
                if (hasScorpions) LetOutScorpions(start);
                hasScorpions = false;
            }
            co_await NextFrame();
        }
        if (hasScorpions) LetOutScorpions(start);
    }

    void Strike(ZombieBase& enemy) const {
        constexpr float kInTheAir = 3.25f;  // seconds
        Effect::Play(impactEfx, enemy.Position());
        Hit(enemy, set.damageMultiplier);
        if (enemy.isDead()) return;
        launch->Hold(enemy, {.kind = Hold::Toss, .seconds = kInTheAir});
        if (set.slowTime > 0)
            launch->Hold(enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
    }

    // The scorpions start where the tornado rose, and not where it is now.
    void LetOutScorpions(Vec3 place) const {
        for (int i = 0; i < set.scorpionAmount; ++i)
            launch->Spawn<DustDevilScorpion>(scorpion, place, /*first=*/ZombieHandle());
    }

    float radius = 1.2f;  // metres at size 1
    TemplateRef impactEfx, scorpion;
};
DESCRIBE(DustDevilItem, radius, impactEfx, scorpion)

class DustDevilSkill : public SkillFamily<DamageType::DustDevil, DustDevilSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        // Metres. The tornadoes rise on a part of a circle with the radius kRadius, whose centre is kBehind
        // behind the player.
        constexpr float kBehind = 6.5f, kRadius = 3.5f;
        const Vec3 forward = player->Object().Forward(), ahead = forward.Flat().Normalized();
        launch->claims.Clear();  // the scorpions share these claims, so that each attacks another enemy
        for (const Vec3 point : DUtil::GetFanPoints(player->Position() - forward * kBehind, kRadius, ahead,
                                                    currentSkillSet.angle, currentSkillSet.amount))
            launch->Spawn<DustDevilItem>(tornado, {Targets::StandingPoint(point), Rotation::Look(ahead)},
                                         currentSkillSet);
    }

    TemplateRef tornado;
};
DESCRIBE(DustDevilSkill, _skillSets, tornado)

}  // namespace Orvale
