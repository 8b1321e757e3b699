// A storm stands over the enemy who was hit: bolt after bolt falls somewhere near, through all that is in its
// column.

#include "engine/core/random.h"
#include "engine/navigation/navigation.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct ThunderstruckSkillSet {
    DESCRIBED_RECORD()
    float spawnRadiusMultiplier = 1, damageMultiplier = 1;
    float maxDamageMultiplier = 6;  // of one storm to each
    bool isYellowLightning = false;
};
DESCRIBE(ThunderstruckSkillSet, spawnRadiusMultiplier, damageMultiplier, maxDamageMultiplier,
         isYellowLightning)

class ThunderstruckSkill : public SkillFamily<DamageType::Thunderstruck, ThunderstruckSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        storm.Stop();
        storm = StartRoutine(Storm(hit.zombie->Position()));
    }

    Routine<> Storm(Vec3 centre) {
        DamageCap cap{.most = launch->damage * currentSkillSet.maxDamageMultiplier};
        for (Rhythm bolt(_shootDelay, _skillDuration); !bolt.IsOver(); co_await NextFrame())
            for (; bolt.IsDue(); ++bolt) StrikeAt(PlaceNear(centre), cap);
    }

    Vec3 PlaceNear(Vec3 centre) const {
        constexpr float kReachesGround = 2;  // metres
        const Vec2 aside =
            Random::InsideUnitCircle() * (_baseSpawnRadius * currentSkillSet.spawnRadiusMultiplier);
        const Vec3 place = centre + Vec3(aside.x, 0, aside.y);
        return Navigation::Nearest(place, kReachesGround).value_or(place);
    }

    void StrikeAt(Vec3 place, DamageCap& cap) const {
        Effect::Play(currentSkillSet.isYellowLightning ? _yellowLightningFxPrefab : _lightningFxPrefab,
                     place);
        shake.Play(launch->Gun());
        for (const auto& enemy : Targets::InColumn(place, _lightningDamageRange, _lightningDamageHeight))
            if (!launch->Hit(*enemy, currentSkillSet.damageMultiplier, {.from = place, .cap = &cap}))
                launch->Hit(*enemy, 0, {.shows = false});  // he has had his share, and only flinches
    }

    TemplateRef _lightningFxPrefab, _yellowLightningFxPrefab;
    float _shootDelay = 0.25f, _baseSpawnRadius = 3.5f, _skillDuration = 4;
    float _lightningDamageHeight = 12, _lightningDamageRange = 1.2f;
    ShakeCameraData shake;
    RoutineHandle storm;
};
DESCRIBE(ThunderstruckSkill, _skillSets, _lightningFxPrefab, _yellowLightningFxPrefab, _shootDelay,
         _baseSpawnRadius, _skillDuration, _lightningDamageHeight, _lightningDamageRange, shake)

}  // namespace Orvale
