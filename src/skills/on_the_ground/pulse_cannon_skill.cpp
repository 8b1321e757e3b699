// A column of energy stands below the enemy who was hit and strikes all in it, beat after beat. Whom the
// player also shoots meanwhile is slow afterwards.

#include <set>

#include "core/event_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "skills/frame/burst_skill.h"

namespace Orvale {

using namespace engine;

struct PulseCannonSkillSet {
    DESCRIBED_RECORD()
    int damageCount = 16;
    float radiusRate = 1;
    bool isZombieSlowByGun = true;
};
DESCRIBE(PulseCannonSkillSet, damageCount, radiusRate, isZombieSlowByGun)

class PulseCannonBeam : public SkillItemWith<PulseCannonSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kSlow = 4;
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
                launch->Hold(*enemy,
                             {.kind = Hold::Slow, .seconds = kSlow, .strength = 0.5, .look = "Charged"});
    }
    void OnEnd() override {
        GameHub::Events().RemoveEventHandler<&PulseCannonBeam::OnZombieBeHitEvent>(this);
    }

    void OnZombieBeHitEvent(const ZombieBehitEvent& hit) {
        if (hit.fromGun && touched.contains(hit.zombie)) shot.insert(hit.zombie);
    }

    float _damageDelay = 0.25f, _damageRate = 0.2f, _baseRadius = 1.6f, _damageZoneHeight = 8;
    std::set<ZombieHandle> touched, shot;
};
DESCRIBE(PulseCannonBeam, _damageDelay, _damageRate, _baseRadius, _damageZoneHeight)

class PulseCannonSkill : public BurstSkill<DamageType::PulseCannon, PulseCannonSkillSet, PulseCannonBeam> {
    DESCRIBED(BaseSkill)
};
DESCRIBE(PulseCannonSkill, _skillSets, item)

}  // namespace Orvale
