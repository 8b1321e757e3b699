// Deer of light leap at enemies who are not behind a wall, one deer every two seconds. Where a deer lands, it
// hits the enemies around it, and up to three zones of frost open. Ice falls into these zones.

#include "effects/dissolving.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct AncestorSpiritSkillSet {
    DESCRIBED_RECORD()
    // The damage values are multiplied with the damage of the gun's hit that has set off the skill.
    float AreaDamageMultiplier = 1;   // for each second in a zone
    float AreaLifetime = 8;           // seconds
    float AreaSlowMultiplier = 0.5f;  // times an enemy's usual speed
    float DeerAttackDamageMultiplier = 2;
    int DeerAttackCount = 3;  // how many deer come; with 0, zones open at once around the enemy who was hit
    float IceStoneDropRate = 5;  // pieces of ice that fall into a zone each second
    float IceStoneDamageMultiplier = 0.5f;
    float IceStoneFreezeTime = 3;  // seconds
};
DESCRIBE(AncestorSpiritSkillSet, AreaDamageMultiplier, AreaLifetime, AreaSlowMultiplier,
         DeerAttackDamageMultiplier, DeerAttackCount, IceStoneDropRate, IceStoneDamageMultiplier,
         IceStoneFreezeTime)

// A piece of ice that falls into a zone, and freezes the enemies whom it hits.
class AncestorSpiritIceStone : public SkillItemWith<AncestorSpiritSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        const Vec3 ground = Position();
        SetPosition(ground + Vec3::Up() * height);
        co_await Fly(ground, {.speed = fallSpeed, .gains = 1});
        for (const auto& enemy : Targets::InBall(ground, explodeRange)) {
            Hit(*enemy, set.IceStoneDamageMultiplier);
            launch->Hold(*enemy,
                         {.kind = Hold::Freeze, .seconds = set.IceStoneFreezeTime, .look = "Hallowed"});
        }
        Effect::Play(hitVfx, ground);
    }
    float explodeRange = 1;  // metres
    float fallSpeed = 12;    // metres a second at first; the ice falls ever faster
    float height = 10;       // metres above the ground from which the ice falls
    TemplateRef hitVfx;
};
DESCRIBE(AncestorSpiritIceStone, explodeRange, fallSpeed, height, hitVfx)

// A circle of frost on the ground. With each piece of ice that falls, the zone also hurts everybody inside.
class AncestorSpiritFreezeZone : public SkillItemWith<AncestorSpiritSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kTickWithoutIce = 0.1f, kFades = 1;  // seconds
        const float tick = set.IceStoneDropRate > 0 ? 1 / set.IceStoneDropRate : kTickWithoutIce;
        bool showsNumbers = true;  // every second time, so that players can read the numbers
        Rhythm beat(tick, set.AreaLifetime - kFades);
        ++beat;  // leaves out the first beat, which would come at once
        for (; !beat.IsOver(); co_await NextFrame())
            for (; beat.IsDue(); ++beat) {
                const auto inside = Targets::InDisc(Position(), radius);
                Holds::Keep(inside, {.kind = Hold::Slow, .strength = set.AreaSlowMultiplier}, this);
                Hit(inside, tick * set.AreaDamageMultiplier, {.flinches = false, .shows = showsNumbers});
                showsNumbers = !showsNumbers;
                if (set.IceStoneDropRate > 0) DropStone();
            }
    }
    // Lets a piece of ice fall at one of 16 places in the zone. Random::Range never gives kFar itself, so x
    // and z are -2, -1, 0 or 1.
    void DropStone() const {
        constexpr int kFar = 2;  // metres
        const Vec3 aside(static_cast<float>(Random::Range(-kFar, kFar)), 0,
                         static_cast<float>(Random::Range(-kFar, kFar)));
        launch->Spawn<AncestorSpiritIceStone>(iceStone, Position() + aside, set);
    }
    float radius = 2.2f;  // metres
    TemplateRef iceStone;
};
DESCRIBE(AncestorSpiritFreezeZone, radius, iceStone)

// A deer that appears some metres from its enemy, leaps at him, and vanishes.
class AncestorSpiritDeer : public SkillItemWith<AncestorSpiritSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLeap = 1.6f, kFades = 0.5f;   // seconds
        constexpr float kStrikes = 3;                  // metres around the place where the deer lands
        constexpr float kInvisible = 1, kVisible = 0;  // for Dissolve
        const Vec3 goal = Targets::StandingPoint(target->Position());
        Vec3 aside = Random::InsideUnitSphere();
        aside.y = std::abs(aside.y) / 2;  // never from below the ground, and seldom from straight above
        SetPosition(goal + aside.Normalized() * jumpStartDistance);
        Dissolve(Object(), kVisible, /*seconds=*/0);  // a deer from the pool is still invisible
        co_await Fly(goal, {.speed = jumpStartDistance / kLeap, .height = jumpHeight});
        Effect::Play(landedVfx, goal);
        shake.Play(launch->Gun());
        Hit(Targets::InDisc(goal, kStrikes), set.DeerAttackDamageMultiplier);
        launch->onLanding(goal);  // opens the zones
        Dissolve(Object(), kInvisible, kFades);
        co_await Seconds(kFades);
    }
    float jumpStartDistance = 5, jumpHeight = 2.5f;  // metres
    ShakeCameraData shake;
    TemplateRef landedVfx;
};
DESCRIBE(AncestorSpiritDeer, jumpStartDistance, jumpHeight, shake, landedVfx)

// The skill itself, which sends out the deer.
class AncestorSpiritSkill : public SkillFamily<DamageType::AncestorSpirit, AncestorSpiritSkillSet> {
    DESCRIBED(BaseSkill)
    // If the skill is still at work, a further trigger only changes its damage.
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (!playing.IsRunning()) playing = StartRoutine(Play(hit.zombie->Position()));
    }

    Routine<> Play(Vec3 from) {
        constexpr float kBetween = 2;  // seconds
        launch->claims.Clear();        // the enemies who have a zone
        launch->onLanding = [this](Vec3 place) { OpenZones(place); };
        if (currentSkillSet.DeerAttackCount == 0) OpenZones(from);
        Claims visited;  // the enemies at whom a deer has leapt
        float age = 0;
        for (int i = 0; i < currentSkillSet.DeerAttackCount; ++i) {
            const auto enemy = visited.NextOrRandom(Targets::Visible(*player), from);
            if (!enemy) continue;  // this deer is left out
            launch->Spawn<AncestorSpiritDeer>(deer, enemy->Position(), currentSkillSet, ZombieHandle(enemy));
            co_await Seconds(kBetween);
            age += kBetween;
        }
        // So the skill is at work for AreaLifetime in all, and a trigger sends no new deer before that.
        co_await Seconds(currentSkillSet.AreaLifetime - age);
    }

    // Opens zones at the enemies nearest to `place` who have none yet. If all have one, at a boss or at
    // random enemies.
    void OpenZones(Vec3 place) const {
        constexpr int kZones = 3;
        for (int i = 0; i < kZones; ++i)
            if (const auto next = launch->claims.NextOrRandom(Targets::All(), place))
                launch->Spawn<AncestorSpiritFreezeZone>(freezeZone, Targets::StandingPoint(next->Position()),
                                                        currentSkillSet);
    }

    TemplateRef deer, freezeZone;
    RoutineHandle playing;
};
DESCRIBE(AncestorSpiritSkill, _skillSets, deer, freezeZone)

}  // namespace Orvale
