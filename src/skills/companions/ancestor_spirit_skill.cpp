// Deer of light leap one after another at whom the player sees. Where one lands, up to three zones of frost
// open, and ice falls into them.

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
    float AreaDamageMultiplier = 1;  // a second
    float AreaLifetime = 8, AreaSlowMultiplier = 0.5f;
    float DeerAttackDamageMultiplier = 2;
    int DeerAttackCount = 3;  // 0: the zones open at once
    float IceStoneDropRate = 5, IceStoneDamageMultiplier = 0.5f, IceStoneFreezeTime = 3;
};
DESCRIBE(AncestorSpiritSkillSet, AreaDamageMultiplier, AreaLifetime, AreaSlowMultiplier,
         DeerAttackDamageMultiplier, DeerAttackCount, IceStoneDropRate, IceStoneDamageMultiplier,
         IceStoneFreezeTime)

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
    float explodeRange = 1, fallSpeed = 12, height = 10;
    TemplateRef hitVfx;
};
DESCRIBE(AncestorSpiritIceStone, explodeRange, fallSpeed, height, hitVfx)

class AncestorSpiritFreezeZone : public SkillItemWith<AncestorSpiritSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kOtherwise = 0.1f;
        const float tick = set.IceStoneDropRate > 0 ? 1 / set.IceStoneDropRate : kOtherwise;
        int hits = 0;
        Rhythm beat(tick, set.AreaLifetime - 1);
        ++beat;  // not at once
        for (; !beat.IsOver(); co_await NextFrame())
            for (; beat.IsDue(); ++beat) {
                const auto inside = Targets::InDisc(Position(), radius);
                Holds::Keep(inside, {.kind = Hold::Slow, .strength = set.AreaSlowMultiplier}, this);
                Hit(inside, tick * set.AreaDamageMultiplier, {.flinches = false, .shows = hits++ % 2 == 0});
                if (set.IceStoneDropRate > 0) DropStone();
            }
    }
    void DropStone() const {
        const Vec3 aside(static_cast<float>(Random::Range(-2, 2)), 0,
                         static_cast<float>(Random::Range(-2, 2)));
        launch->Spawn<AncestorSpiritIceStone>(iceStone, Position() + aside, set);
    }
    float radius = 2.2f;
    TemplateRef iceStone;
};
DESCRIBE(AncestorSpiritFreezeZone, radius, iceStone)

class AncestorSpiritDeer : public SkillItemWith<AncestorSpiritSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kLeap = 1.6f, kFades = 0.5f;
        const Vec3 goal = Targets::GroundPoint(target->Position());
        Vec3 aside = Random::InsideUnitSphere();
        aside.y = std::abs(aside.y) / 2;
        SetPosition(goal + aside.Normalized() * jumpStartDistance);
        Dissolve(Object(), 0, 0);
        co_await Fly(goal, {.speed = jumpStartDistance / kLeap, .height = jumpHeight});
        Effect::Play(landedVfx, goal);
        shake.Play(launch->Gun());
        Hit(Targets::InDisc(goal, 3), set.DeerAttackDamageMultiplier);
        launch->onLanding(goal);
        Dissolve(Object(), 1, kFades);
        co_await Seconds(kFades);
    }
    float jumpStartDistance = 5, jumpHeight = 2.5f;
    ShakeCameraData shake;
    TemplateRef landedVfx;
};
DESCRIBE(AncestorSpiritDeer, jumpStartDistance, jumpHeight, shake, landedVfx)

class AncestorSpiritSkill : public SkillFamily<DamageType::AncestorSpirit, AncestorSpiritSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (!playing.IsRunning()) playing = StartRoutine(Play(hit.zombie->Position()));
    }

    Routine<> Play(Vec3 from) {
        constexpr float kBetween = 2;
        launch->claims.Clear();
        launch->onLanding = [this](Vec3 place) { OpenZones(place); };
        if (currentSkillSet.DeerAttackCount == 0) OpenZones(from);
        Claims visited;
        float age = 0;
        for (int i = 0; i < currentSkillSet.DeerAttackCount; ++i) {
            const auto enemy = visited.Next(Targets::Visible(*player), from);
            if (!enemy) continue;
            launch->Spawn<AncestorSpiritDeer>(deer, enemy->Position(), currentSkillSet, ZombieHandle(enemy));
            co_await Seconds(kBetween);
            age += kBetween;
        }
        co_await Seconds(currentSkillSet.AreaLifetime - age);
    }

    // On the nearest who have none yet, then on the nearest.
    void OpenZones(Vec3 place) const {
        constexpr int kZones = 3;
        for (int i = 0; i < kZones; ++i)
            if (const auto next = launch->claims.Next(Targets::All(), place))
                launch->Spawn<AncestorSpiritFreezeZone>(freezeZone, Targets::GroundPoint(next->Position()),
                                                        currentSkillSet);
    }

    TemplateRef deer, freezeZone;
    RoutineHandle playing;
};
DESCRIBE(AncestorSpiritSkill, _skillSets, deer, freezeZone)

}  // namespace Orvale
