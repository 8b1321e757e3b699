// A bottle flies straight ahead until it hits an enemy or a wall, and bursts. Everybody nearby takes damage.
// They are then drunk for some seconds, and take damage in each of them. From the second skill set on (see
// SkillFamily), two smaller bottles come out of the first one. With the third skill set, the smaller bottles
// fly to enemies, and each of them releases two more bottles.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Damage values are multiples of the damage of the hit that triggered the skill.
struct BeerRushReworkSkillSet {
    // Idle: the bottle stays where it is until an enemy touches it. Direction: it flies straight ahead.
    // FindTarget: it flies to the nearest enemy.
    DESCRIBED_NESTED_ENUM(MoveType, int, Idle = 0, Direction = 1, FindTarget = 2)
    DESCRIBED_RECORD()
    int level = 1;  // 1 for the first bottle, 2 for those that come out of it, and 3 for the last ones
    MoveType moveType = MoveType::Direction, childMoveType = MoveType::FindTarget;
    int childAmount = 2;  // how many smaller bottles come out of this one
    float size = 1;
    float behitDamageMultiplier = 10;
    float drunkTime = 10;                // seconds; 0: the bottle makes nobody drunk
    float drunkDamageMultiplier = 0.5f;  // damage a second

    // The values of the bottles that come out of this one. They have half its size and damage.
    BeerRushReworkSkillSet Child() const {
        const bool splitsAgain = level == 1 && childMoveType == MoveType::FindTarget;
        return {.level = level + 1,
                .moveType = childMoveType,
                .childMoveType = splitsAgain ? MoveType::FindTarget : MoveType::Idle,
                .childAmount = splitsAgain ? 2 : 0,
                .size = size / 2,
                .behitDamageMultiplier = behitDamageMultiplier / 2,
                .drunkTime = 0};
    }
};
DESCRIBE(BeerRushReworkSkillSet, level, moveType, childMoveType, childAmount, size, behitDamageMultiplier,
         drunkTime, drunkDamageMultiplier)

class BeerRushReworkItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const BeerRushReworkSkillSet& record, Vec3 ahead) {
        set = record;
        direction = ahead;
        _goEfx->SetActive(true);
    }

private:
    using MoveType = BeerRushReworkSkillSet::MoveType;

    Routine<> Live() override {
        constexpr float kLongestFlight = 20, kGrows = 0.4f;  // seconds
        // Seconds in which small bottles first fly apart and touch nobody.
        constexpr float kFliesAside = 0.4f;
        const Vec3 size = Object().LocalScale();
        // The bottle starts before the player's eyes, where it would hide the street.
        Object().SetLocalScale({});
        Tween::Scale(Object(), size, kGrows);
        if (set.moveType == MoveType::Idle) direction = {};
        ZombieHandle prey;
        for (float age = 0; age < kLongestFlight; age += Time::Delta()) {
            const bool isFirstBottle = set.level == 1;
            if (isFirstBottle || age > kFliesAside) {
                if (IsTouching()) break;
                if (set.moveType == MoveType::FindTarget) {
                    if (!prey.IsAlive()) prey = Targets::Nearest(Targets::All(), Position());
                    if (prey)
                        direction = (Targets::AimPoint(*prey, ZombiePart::Head) - Position()).Normalized();
                }
            }
            SetPosition(Position() + direction * (_speed * Time::Delta()));
            co_await NextFrame();
        }
        _goEfx->SetActive(false);
        Effect::Play(burst, Position())->SetSize(set.size);
        shakeCameraData.Play(launch->Gun());
        const Targets::Zombies near = Targets::InDisc(Position(), range);
        const std::vector<ZombieHandle> drunk(near.begin(), near.end());
        for (const auto& enemy : near) {
            Hit(*enemy, set.behitDamageMultiplier);
            if (set.drunkTime > 0)
                launch->Hold(*enemy, {.kind = Hold::Look, .seconds = set.drunkTime, .look = "Drunk"});
        }
        Split();
        if (set.drunkTime <= 0) co_return;
        // A drunk enemy takes damage each second, for the first time after one second and for the last time
        // one second before he is sober.
        co_await Seconds(1);
        for (Rhythm tick(1, set.drunkTime - 2); !tick.IsOver(); co_await NextFrame())
            for (; tick.IsDue(); ++tick)
                for (const ZombieHandle& enemy : drunk)
                    if (enemy.IsAlive()) Hit(*enemy, set.drunkDamageMultiplier);
    }

    // Whether the bottle meets an enemy, or flies into a wall.
    bool IsTouching() const {
        // A way without a length finds an enemy who touches the bottle now.
        return Targets::FirstOnWay(Position(), Position(), touches * set.size) ||
               (direction.Length() > 0 &&
                Physics::Raycast(Position(), direction, touches * set.size, DDefine::WallLayerMask));
    }

    // Sends out the smaller bottles, one to the left and one to the right. `Original` is the template of this
    // bottle, which serves for all sizes.
    void Split() const {
        constexpr float kAside = 0.75f, kRandomAside = 0.3f;  // metres
        for (int i = 0; i < set.childAmount; ++i) {
            const Vec3 aside =
                Object().Right() * (i % 2 == 0 ? -kAside : kAside) + Random::OnUnitSphere() * kRandomAside;
            launch->Spawn<BeerRushReworkItem>(Object().Original(),
                                              {Position() + aside, Turn(), Vec3::One() * set.size / 2},
                                              set.Child(), aside.Normalized());
        }
    }

    BeerRushReworkSkillSet set;
    Vec3 direction;

    // ---- Set in the template
    Ref<SceneObject> _goEfx;  // the bottle that players see
    TemplateRef burst;
    float _speed = 5;                 // metres a second
    float range = 4, touches = 0.7f;  // metres: the reach of the burst, and of a touch that sets it off
    ShakeCameraData shakeCameraData;
};
DESCRIBE(BeerRushReworkItem, _goEfx, burst, _speed, range, touches, shakeCameraData)

class BeerRushReworkSkill : public SkillFamily<DamageType::BeerRushRework, BeerRushReworkSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        const Vec3 ahead = player->Object().Forward();
        // OBFire is the gun's muzzle.
        launch->Spawn<BeerRushReworkItem>(
            _skillItem, {launch->Gun().OBFire().Position(), Rotation::Look(ahead)}, currentSkillSet, ahead);
    }
    TemplateRef _skillItem;
};
DESCRIBE(BeerRushReworkSkill, _skillSets, _skillItem)

}  // namespace Orvale
