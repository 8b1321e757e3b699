// Five pillars of light rise around the enemy who was hit. The four small ones flash several times. Whoever
// stands in one is hurt once, and stunned as long as they go on.

#include <set>

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/frame/burst_skill.h"

namespace Orvale {

using namespace engine;

struct NewYearResolutionSkillSet {
    DESCRIBED_RECORD()
    float centerPillarDamageRate = 8, smallPillarDamageRate = 4;  // times the gun's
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
            if (flash == 0) Flash(Position(), set.centerPillarDamageRate, 0);
            for (const Vec3 side : {Vec3(0, 0, 1), Vec3(0, 0, -1), Vec3(-1, 0, 0), Vec3(1, 0, 0)})
                Flash(Position() + side * _smallPillarDistance, set.smallPillarDamageRate, flash);
            shake.Play(launch->Gun());
            co_await Seconds(_smallPillarFlashDelay);
        }
        co_await Seconds(_smallPillarFlashDelay);
    }

    void Flash(Vec3 foot, float factor, int number) {
        Effect::Play(_parentFX, foot)->SetTint(_colors[static_cast<std::size_t>(number) % _colors.size()]);
        for (const auto& enemy : Targets::InColumn(foot, _range, _affectAreaHeight)) {
            if (set.stunZombies && !Holds::Has(*enemy, Hold::Expose)) {
                launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = _stunTime});
                launch->Hold(*enemy, {.kind = Hold::Expose,
                                      .seconds = _stunTime,
                                      .strength = _stunBonusBehitDamage,
                                      .ofBosses = _stunTime});
            }
            const bool isNew = struck.insert(enemy).second;
            Hit(*enemy, isNew ? factor : 0, {.ofGunNow = true, .shows = isNew});
        }
    }

    TemplateRef _parentFX;
    std::vector<Colour> _colors;  // of one flash after another
    float _range = 1.2f, _affectAreaHeight = 5, _smallPillarDistance = 2.6f, _smallPillarFlashDelay = 0.8f;
    float _stunTime = 4, _stunBonusBehitDamage = 0.1f;
    ShakeCameraData shake;
    std::set<ZombieHandle> struck;
};
DESCRIBE(NewYearResolutionPillars, _parentFX, _colors, _range, _affectAreaHeight, _smallPillarDistance,
         _smallPillarFlashDelay, _stunTime, _stunBonusBehitDamage, shake)

class NewYearResolutionSkill
    : public BurstSkill<DamageType::NewYearResolution, NewYearResolutionSkillSet, NewYearResolutionPillars> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(NewYearResolutionSkill, _skillSets, item)

}  // namespace Orvale
