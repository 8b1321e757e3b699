// A column of energy rises where the enemy was hit, and strikes everybody in it again and again. Enemies whom
// the player also shoots during this time are slow afterwards.

#include <set>

#include "core/event_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "skills/frame/one_item_skill.h"

namespace Orvale {

using namespace engine;

struct PulseCannonSkillSet {
    DESCRIBED_RECORD()
    int damageCount = 16;           // strikes
    float radiusRate = 1;           // times the column's usual radius
    bool isZombieSlowByGun = true;  // whether enemies whom the player also shoots are slow afterwards
};
DESCRIBE(PulseCannonSkillSet, damageCount, radiusRate, isZombieSlowByGun)

class PulseCannonBeam : public SkillItemWith<PulseCannonSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kSlowTime = 4;      // seconds
        constexpr double kSpeedLeft = 0.5;  // the part of his speed that an enemy keeps
        touched.clear();
        shot.clear();
        Object().SetLocalScale({set.radiusRate, 1, set.radiusRate});
        if (set.isZombieSlowByGun)
            GameHub::Events().AddEventHandler<&PulseCannonBeam::OnZombieBeHitEvent>(this);
        for (int pulse = 0; pulse < set.damageCount; ++pulse) {
            for (const auto& enemy :
                 Targets::InColumn(Position(), _baseRadius * set.radiusRate, _damageZoneHeight)) {
                touched.insert(enemy);
                Hit(*enemy, _damageRate);
            }
            co_await Seconds(_damageDelay);
        }
        for (const ZombieHandle& enemy : shot)
            if (enemy.IsAlive())
                launch->Hold(
                    *enemy,
                    {.kind = Hold::Slow, .seconds = kSlowTime, .strength = kSpeedLeft, .look = "Charged"});
    }
    void OnEnd() override {
        GameHub::Events().RemoveEventHandler<&PulseCannonBeam::OnZombieBeHitEvent>(this);
    }

    void OnZombieBeHitEvent(const ZombieBehitEvent& hit) {
        if (hit.fromGun && touched.contains(hit.zombie)) shot.insert(hit.zombie);
    }

    float _damageDelay = 0.25f;                       // seconds between two strikes
    float _damageRate = 0.2f;                         // times the damage of the hit that set the skill off
    float _baseRadius = 1.6f, _damageZoneHeight = 8;  // metres
    // The enemies whom the column has struck, and those of them whom the player has also shot
    std::set<ZombieHandle> touched, shot;
};
DESCRIBE(PulseCannonBeam, _damageDelay, _damageRate, _baseRadius, _damageZoneHeight)

class PulseCannonSkill : public OneItemSkill<DamageType::PulseCannon, PulseCannonSkillSet, PulseCannonBeam> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PulseCannonSkill, _skillSets, item)

}  // namespace Orvale
