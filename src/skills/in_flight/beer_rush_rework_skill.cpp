// A bottle flies straight on until it bursts, on an enemy or a surface. Whoever is near is drunk. Two smaller
// ones come out of it and look for somebody, and two more out of each of those.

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

struct BeerRushReworkSkillSet {
    DESCRIBED_NESTED_ENUM(MoveType, int, Idle = 0, Direction = 1, FindTarget = 2)
    DESCRIBED_RECORD()
    int level = 1;  // 2 for those that come out of it, and so on
    MoveType moveType = MoveType::Direction, childMoveType = MoveType::FindTarget;
    int childAmount = 2;
    float size = 1;
    float behitDamageMultiplier = 10;
    float drunkTime = 10, drunkDamageMultiplier = 0.5f;  // a second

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
    void Init(const BeerRushReworkSkillSet& record, Vec3 way, const TemplateRef& same) {
        set = record, direction = way, next = same;
        _goEfx->SetActive(true);
    }

private:
    using MoveType = BeerRushReworkSkillSet::MoveType;

    Routine<> Live() override {
        constexpr float kFlies = 20, kHops = 0.4f, kGrows = 0.4f;
        const Vec3 size = Object().LocalScale();
        Object().SetLocalScale({});  // or it would hide the street
        Tween::Scale(Object(), size, kGrows);
        if (set.moveType == MoveType::Idle) direction = {};
        ZombieHandle prey;
        for (float age = 0; age < kFlies; age += Time::Delta()) {
            if (set.level == 1 || age > kHops) {  // the others hop aside first
                if (IsTouching()) break;
                if (set.moveType == MoveType::FindTarget) {
                    if (!prey.IsAlive()) prey = Claims().Next(Targets::All(), Position());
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
        co_await Seconds(1);
        for (Rhythm tick(1, set.drunkTime - 2); !tick.IsOver(); co_await NextFrame())
            for (; tick.IsDue(); ++tick)
                for (const ZombieHandle& enemy : drunk)
                    if (enemy.IsAlive()) Hit(*enemy, set.drunkDamageMultiplier);
    }

    bool IsTouching() const {
        return Targets::FirstOnWay(Position(), Position(), touches * set.size) ||
               (direction.Length() > 0 &&
                Physics::Raycast(Position(), direction, touches * set.size, DDefine::WallLayerMask));
    }

    void Split() const {
        constexpr float kAside = 0.75f, kAnywhere = 0.3f;
        for (int i = 0; i < set.childAmount; ++i) {
            const Vec3 aside =
                Object().Right() * (i % 2 == 0 ? -kAside : kAside) + Random::OnUnitSphere() * kAnywhere;
            launch->Spawn<BeerRushReworkItem>(next, {Position() + aside, Turn(), Vec3::One() * set.size / 2},
                                              set.Child(), aside.Normalized(), next);
        }
    }

    BeerRushReworkSkillSet set;
    Vec3 direction;
    TemplateRef next;

    // Of its template
    Ref<SceneObject> _goEfx;
    TemplateRef burst;
    float _speed = 5, range = 4, touches = 0.7f;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(BeerRushReworkItem, _goEfx, burst, _speed, range, touches, shakeCameraData)

class BeerRushReworkSkill : public SkillFamily<DamageType::BeerRushRework, BeerRushReworkSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent&) override {
        const Vec3 ahead = player->Object().Forward();
        launch->Spawn<BeerRushReworkItem>(_skillItem,
                                          {launch->Gun().OBFire().Position(), Rotation::Look(ahead)},
                                          currentSkillSet, ahead, _skillItem);
    }
    TemplateRef _skillItem;
};
DESCRIBE(BeerRushReworkSkill, _skillSets, _skillItem)

}  // namespace Orvale
