// Five pillars of light rise: one where the enemy was hit, and four small ones around it. The one in the
// middle flashes once, and the small ones flash several times. The first flash that reaches an enemy hurts
// and stuns him. While he is stunned, he takes more damage from every hit. After that, another flash can stun
// him again, but doesn't hurt him. Bosses are not stunned, but they take more damage, too.

#include <set>

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct NewYearResolutionSkillSet {
    DESCRIBED_RECORD()
    float centerPillarDamageRate = 8, smallPillarDamageRate = 4;  // times the gun's damage
    bool stunZombies = true;
    int smallPillarFlashCount = 4;
};
DESCRIBE(NewYearResolutionSkillSet, centerPillarDamageRate, smallPillarDamageRate, stunZombies,
         smallPillarFlashCount)

class NewYearResolutionPillars : public SkillItemWith<NewYearResolutionSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        struck.clear();
        for (int flash = 0; flash < set.smallPillarFlashCount; ++flash) {
            if (flash == 0) Flash(Position(), set.centerPillarDamageRate, /*number=*/0);
            for (const Vec3 side : {Vec3(0, 0, 1), Vec3(0, 0, -1), Vec3(-1, 0, 0), Vec3(1, 0, 0)})
                Flash(Position() + side * _smallPillarDistance, set.smallPillarDamageRate, flash);
            shake.Play(launch->Gun());
            co_await Seconds(_smallPillarFlashDelay);
        }
        co_await Seconds(_smallPillarFlashDelay);
    }

    // The damage is `factor` times the gun's. `number` counts the flashes from 0, and chooses the colour.
    void Flash(Vec3 foot, float factor, int number) {
        Effect::Play(_parentFX, foot)->SetTint(_colors[static_cast<std::size_t>(number) % _colors.size()]);
        for (const auto& enemy : Targets::InColumn(foot, _range, _affectAreaHeight)) {
            // Expose (more damage from every hit) lasts as long as the stun. Bosses get Expose without a
            // stun.
            if (set.stunZombies && !Holds::Has(*enemy, Hold::Expose)) {
                launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = _stunTime});
                launch->Hold(*enemy, {.kind = Hold::Expose,
                                      .seconds = _stunTime,
                                      .strength = _stunBonusBehitDamage,
                                      .bossSeconds = _stunTime});
            }
            // An enemy whom an earlier flash has hurt only flinches.
            const bool isFirstFlash = struck.insert(enemy).second;
            Hit(*enemy, isFirstFlash ? factor : 0, {.withGunDamage = true, .shows = isFirstFlash});
        }
    }

    TemplateRef _parentFX;
    std::vector<Colour> _colors;                 // the colours of the flashes, one after another
    float _range = 1.2f, _affectAreaHeight = 5;  // metres: a pillar's radius and height
    float _smallPillarDistance = 2.6f;           // metres from the middle pillar to each small one
    float _smallPillarFlashDelay = 0.8f;         // seconds from one flash to the next
    float _stunTime = 4;                         // seconds
    float _stunBonusBehitDamage = 0.1f;          // 0.1: a stunned enemy takes a tenth more damage
    ShakeCameraData shake;
    std::set<ZombieHandle> struck;  // the enemies who have been hurt
};
DESCRIBE(NewYearResolutionPillars, _parentFX, _colors, _range, _affectAreaHeight, _smallPillarDistance,
         _smallPillarFlashDelay, _stunTime, _stunBonusBehitDamage, shake)

class NewYearResolutionSkill : public OneItemSkill<DamageType::NewYearResolution, NewYearResolutionSkillSet,
                                                   NewYearResolutionPillars> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(NewYearResolutionSkill, _skillSets, item)

}  // namespace Orvale
