// A field above the enemy who was hit lifts the crowd, lets it float, and slams it down several times.

#include <set>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct ZeroGravitySkillSet {
    DESCRIBED_RECORD()
    float levitateTime = 2;
    std::vector<float> smashDamageMultiplier{1, 1, 2};  // one for each slam
    float zbBonusBehitDamageMultiplier = 0.5f;
};
DESCRIBE(ZeroGravitySkillSet, levitateTime, smashDamageMultiplier, zbBonusBehitDamageMultiplier)

namespace {
Targets::Zombies Liftable(Vec3 place) {
    constexpr float kReach = 5;
    Targets::Zombies crowd = Targets::InDisc(place, kReach);
    std::erase_if(crowd, [](const auto& enemy) { return !Targets::CanLift(*enemy); });
    return crowd;
}
}  // namespace

class ZeroGravityItem : public SkillItemWith<ZeroGravitySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        lifted.clear();
        shaken.clear();
        for (const auto& enemy : Liftable(Position()))
            if (Hold(*enemy, {.kind = Hold::Lift})) {
                Hold(*enemy, {.kind = Hold::Expose, .strength = set.zbBonusBehitDamageMultiplier});
                Tumble(*enemy);
                lifted.push_back(enemy);
            }
        for (float age = 0; age < moveUpTime; age += Time::Delta()) {
            const float step = 5 * moveUpCurve.At(age / moveUpTime) * Time::Delta();
            for (const ZombieHandle& enemy : lifted)
                if (enemy.IsAlive()) Holds::Raise(*enemy, step);
            co_await NextFrame();
        }
        co_await Seconds(set.levitateTime);
        co_await Seconds(SlamAll() + 0.25f);
    }

    void Tumble(ZombieBase& enemy) const {
        const Vec3 angles{Random::Range(0, 2) == 0 ? 90.0f : -90.0f, Random::Range(-360.0f, 360.0f),
                          Random::Range(-360.0f, 360.0f)};
        Tween::TurnAngles(enemy.Object(), angles, moveUpTime + set.levitateTime).Flash(Ease::Flash, 1);
    }

    // Down and up again in turn. Gives the seconds that it takes.
    float SlamAll() {
        const int moves = 2 * static_cast<int>(set.smashDamageMultiplier.size()) - 1;
        float seconds = 0;
        for (const ZombieHandle& enemy : lifted)
            if (enemy.IsAlive())
                seconds = enemy->BeSmash(
                    moves, 0.4f, [this](ZombieBase& zombie, int step) { Slam(zombie, step / 2); }, false);
        return seconds;
    }

    void Slam(ZombieBase& enemy, int slam) {
        if (!IsOut()) return;
        Hit(enemy, set.smashDamageMultiplier[slam]);
        if (!shaken.insert(slam).second) return;
        const bool isLast = slam + 1 == static_cast<int>(set.smashDamageMultiplier.size());
        (isLast ? shakeCameraDataFinal : shakeCameraData).Play(launch->Gun());
    }

    std::vector<ZombieHandle> lifted;
    std::set<int> shaken;
    Curve moveUpCurve = Curve::Constant(1);
    float moveUpTime = 2;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(ZeroGravityItem, moveUpCurve, moveUpTime, shakeCameraData, shakeCameraDataFinal)

class ZeroGravitySkill : public SkillFamily<DamageType::ZeroGravity, ZeroGravitySkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->Spawn<ZeroGravityItem>(_baseItem, GroundAt(hit.zombie->Position()) + Vec3::Up() * 1.5f,
                                       currentSkillSet);
        player->cameraAnim->Stop(false);
    }

    bool MayStart(const ZombieBehitEvent& hit) const override {
        return !Liftable(hit.zombie->Position()).empty();
    }

    static Vec3 GroundAt(Vec3 feet) {
        constexpr float kFar = 1.5f;
        const Vec3 up = Vec3::Up();
        if (const auto below = Physics::Raycast(feet + up * 0.2f, -up, kFar, DDefine::WallLayerMask))
            return below->point;
        const auto above = Physics::Raycast(feet - up * 0.2f, up, kFar, DDefine::WallLayerMask);
        return above ? above->point - up * 3 : feet;
    }

    TemplateRef _baseItem;
};
DESCRIBE(ZeroGravitySkill, _skillSets, _baseItem)

}  // namespace Orvale
