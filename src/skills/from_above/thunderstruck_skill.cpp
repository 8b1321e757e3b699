// A storm stands over the place where an enemy was hit. Bolts fall on random places around it, one after
// another. Each bolt hits everybody in a column, so flying enemies, too.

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
    // Factors of _baseSpawnRadius, and of the damage of the hit that triggered the skill.
    float spawnRadiusMultiplier = 1, damageMultiplier = 1;
    float maxDamageMultiplier = 6;   // the most that one storm does to an enemy, in times the skill's damage
    bool isYellowLightning = false;  // only another look
};
DESCRIBE(ThunderstruckSkillSet, spawnRadiusMultiplier, damageMultiplier, maxDamageMultiplier,
         isYellowLightning)

class ThunderstruckSkill : public SkillFamily<DamageType::Thunderstruck, ThunderstruckSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        storm.Stop();  // a new storm ends the last one
        storm = StartRoutine(Storm(hit.zombie->Position()));
    }

    Routine<> Storm(Vec3 centre) {
        DamageCap cap{.most = launch->damage * currentSkillSet.maxDamageMultiplier};
        for (Rhythm bolt(_shootDelay, _skillDuration); !bolt.IsOver(); co_await NextFrame())
            for (; bolt.IsDue(); ++bolt) StrikeAt(PlaceNear(centre), cap);
    }

    Vec3 PlaceNear(Vec3 centre) const {
        constexpr float kGroundWithin = 2;  // metres from the place in which the ground is looked for
        const Vec2 aside =
            Random::InsideUnitCircle() * (_baseSpawnRadius * currentSkillSet.spawnRadiusMultiplier);
        const Vec3 place = centre + Vec3(aside.x, 0, aside.y);
        return Navigation::Nearest(place, kGroundWithin).value_or(place);
    }

    void StrikeAt(Vec3 place, DamageCap& cap) const {
        Effect::Play(currentSkillSet.isYellowLightning ? _yellowLightningFxPrefab : _lightningFxPrefab,
                     place);
        shake.Play(launch->Gun());
        for (const auto& enemy : Targets::InColumn(place, _lightningDamageRange, _lightningDamageHeight)) {
            // An enemy who has taken the most that the storm may do to him only flinches.
            const bool isHurt =
                launch->Hit(*enemy, currentSkillSet.damageMultiplier, {.from = place, .cap = &cap});
            if (!isHurt) launch->Hit(*enemy, 0, {.shows = false});
        }
    }

    TemplateRef _lightningFxPrefab, _yellowLightningFxPrefab;
    float _skillDuration = 4, _shootDelay = 0.25f;  // seconds of the storm, and between two bolts
    float _baseSpawnRadius = 3.5f;                  // metres around the centre where bolts fall
    float _lightningDamageHeight = 12, _lightningDamageRange = 1.2f;  // metres; the column that a bolt hits
    ShakeCameraData shake;
    RoutineHandle storm;
};
DESCRIBE(ThunderstruckSkill, _skillSets, _lightningFxPrefab, _yellowLightningFxPrefab, _shootDelay,
         _baseSpawnRadius, _skillDuration, _lightningDamageHeight, _lightningDamageRange, shake)

}  // namespace Orvale
