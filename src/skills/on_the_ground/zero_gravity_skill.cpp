// A field around the enemy who was hit lifts everybody near him into the air, lets them float for a while,
// and then slams them to the ground several times.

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
    float levitateTime = 2;                             // seconds that the enemies float
    std::vector<float> smashDamageMultiplier{1, 1, 2};  // the damage of each slam
    float zbBonusBehitDamageMultiplier = 0.5f;          // 0.5: floating enemies take 1.5 times the damage
};
DESCRIBE(ZeroGravitySkillSet, levitateTime, smashDamageMultiplier, zbBonusBehitDamageMultiplier)

namespace {
// The enemies near the place whom the field can lift
Targets::Zombies Liftable(Vec3 place) {
    constexpr float kReach = 5;  // metres
    Targets::Zombies crowd = Targets::InDisc(place, kReach);
    std::erase_if(crowd, [](const auto& enemy) { return !Targets::CanLift(*enemy); });
    return crowd;
}
}  // namespace

class ZeroGravityItem : public SkillItemWith<ZeroGravitySkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kRiseSpeed = 5;      // metres a second while `moveUpCurve` is at 1
        constexpr float kAfterSlam = 0.25f;  // seconds
        lifted.clear();
        slamsWithShake.clear();
        for (const auto& enemy : Liftable(Position()))
            if (Hold(*enemy, {.kind = Hold::Lift})) {
                Hold(*enemy, {.kind = Hold::Expose, .strength = set.zbBonusBehitDamageMultiplier});
                Tumble(*enemy);
                lifted.push_back(enemy);
            }
        for (float age = 0; age < moveUpTime; age += Time::Delta()) {
            const float step = kRiseSpeed * moveUpCurve.At(age / moveUpTime) * Time::Delta();
            for (const ZombieHandle& enemy : lifted)
                if (enemy.IsAlive()) Holds::Raise(*enemy, step);
            co_await NextFrame();
        }
        co_await Seconds(set.levitateTime);
        co_await Seconds(SlamAll() + kAfterSlam);
    }

    // Turns the enemy slowly to random angles while he is in the air.
    void Tumble(ZombieBase& enemy) const {
        const Vec3 angles{Random::Range(0, 2) == 0 ? 90.0f : -90.0f, Random::Range(-360.0f, 360.0f),
                          Random::Range(-360.0f, 360.0f)};
        Tween::TurnAngles(enemy.Object(), angles, moveUpTime + set.levitateTime)
            .Flash(Ease::Flash, /*strokes=*/1);  // a single stroke doesn't turn the enemy back
    }

    // Starts the slams, and returns the seconds that all of them take. The enemies move down, up, down and so
    // on. They end on the ground, so there is one movement up less than down.
    float SlamAll() {
        constexpr float kMove = 0.4f;  // seconds for each movement
        const int moves = 2 * static_cast<int>(set.smashDamageMultiplier.size()) - 1;
        float seconds = 0;
        for (const ZombieHandle& enemy : lifted)
            if (enemy.IsAlive())
                // The callback gets the movements down: 0, 2, 4 and so on. If `isInvisible` were true, the
                // enemies would not move at all.
                seconds = enemy->BeSmash(
                    moves, kMove, [this](ZombieBase& zombie, int move) { Slam(zombie, move / 2); },
                    /*isInvisible=*/false);
        return seconds;
    }

    // An enemy has met the ground. `slam` counts from 0. The first enemy of each slam shakes the camera.
    void Slam(ZombieBase& enemy, int slam) {
        if (!IsOut()) return;  // the field can end before the slams, for example with the battle
        Hit(enemy, set.smashDamageMultiplier[slam]);
        if (!slamsWithShake.insert(slam).second) return;
        const bool isLast = slam + 1 == static_cast<int>(set.smashDamageMultiplier.size());
        (isLast ? shakeCameraDataFinal : shakeCameraData).Play(launch->Gun());
    }

    std::vector<ZombieHandle> lifted;
    std::set<int> slamsWithShake;            // the slams that have already shaken the camera
    Curve moveUpCurve = Curve::Constant(1);  // how fast the enemies rise, over the time
    float moveUpTime = 2;                    // seconds
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(ZeroGravityItem, moveUpCurve, moveUpTime, shakeCameraData, shakeCameraDataFinal)

class ZeroGravitySkill : public SkillFamily<DamageType::ZeroGravity, ZeroGravitySkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kAboveGround = 1.5f;  // metres
        launch->Spawn<ZeroGravityItem>(
            _baseItem, GroundAt(hit.zombie->Position()) + Vec3::Up() * kAboveGround, currentSkillSet);
        player->cameraAnim->Stop(/*smooth=*/false);  // ends any movement of the view at once
    }

    bool MayStart(const ZombieBehitEvent& hit) const override {
        return !Liftable(hit.zombie->Position()).empty();
    }

    // The ground below an enemy who stands. For one who hangs from a ceiling, the result is a point some
    // metres below the ceiling, and for one who flies, it is his own place.
    static Vec3 GroundAt(Vec3 feet) {
        constexpr float kFarthest = 1.5f;   // metres to the ground or the ceiling
        constexpr float kStart = 0.2f;      // metres from the enemy's feet to where the search begins
        constexpr float kBelowCeiling = 3;  // metres
        const Vec3 up = Vec3::Up();
        if (const auto ground = Physics::Raycast(feet + up * kStart, -up, kFarthest, DDefine::WallLayerMask))
            return ground->point;
        const auto ceiling = Physics::Raycast(feet - up * kStart, up, kFarthest, DDefine::WallLayerMask);
        return ceiling ? ceiling->point - up * kBelowCeiling : feet;
    }

    TemplateRef _baseItem;
};
DESCRIBE(ZeroGravitySkill, _skillSets, _baseItem)

}  // namespace Orvale
