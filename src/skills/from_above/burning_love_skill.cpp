// Arrows rain for a while on whoever stands below, and may leave fires where they land.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/render/effect.h"
#include "engine/scene/spawn_pool.h"
#include "guns/gun_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct BurningLoveSkillSet {
    DESCRIBED_RECORD()
    float shootArrowDuration = 3;
    std::int64_t maxDamageMultiplier = 5;
    float burningDuration = 3;
    bool isBurningArrows = false;
};
DESCRIBE(BurningLoveSkillSet, shootArrowDuration, maxDamageMultiplier, burningDuration, isBurningArrows)

class BurningLoveArrow : public SkillItemWith<BurningLoveSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const BurningLoveSkillSet& record, const std::shared_ptr<DamageCap>& most, float seconds) {
        set = record, cap = most, stays = seconds;
    }

private:
    Routine<> Live() override {
        model->SetActive(true);
        fire->SetActive(false);
        const Vec3 below = Position() - Vec3::Up() * _spawnHeight;
        const Vec3 goal = Navigation::Nearest(below, 2).value_or(below), start = Position();
        const float seconds = Random::Range(minFlyingDuration, maxFlyingDuration);
        Contacts touched;
        for (float age = 0; age < seconds; age += Time::Delta()) {
            SetPosition(Lerp(start, goal, age / seconds));
            for (const auto& enemy : touched.New(Targets::InColumn(Position() - Vec3::Up() * 0.5f, 0.5f, 1)))
                if (!Hit(*enemy, _damageMultiplier, {.cap = cap.get()}))
                    Hit(*enemy, 0, {.shows = false});  // he has had his share, and only flinches
            co_await NextFrame();
        }
        SetPosition(goal);
        fire->SetActive(set.isBurningArrows);
        for (float age = 0; age < stays; age += Time::Delta()) {
            if (set.isBurningArrows)
                Holds::Keep(Targets::InDisc(Position(), 0.9f),
                            {.kind = Hold::Burn, .strength = launch->damage * _arrowBurningDamageMultiplier},
                            this);
            co_await NextFrame();
        }
        model->SetActive(false);
        Effect::Play(_disappearExplosionFX, Position());
    }
    std::shared_ptr<DamageCap> cap;
    float stays = 0;
    Ref<SceneObject> model, fire;
    TemplateRef _disappearExplosionFX;
    float _spawnHeight = 9, minFlyingDuration = 0.35f, maxFlyingDuration = 0.5f;
    float _damageMultiplier = 0.5f, _arrowBurningDamageMultiplier = 0.1f;
};
DESCRIBE(BurningLoveArrow, model, fire, _disappearExplosionFX, _spawnHeight, minFlyingDuration,
         maxFlyingDuration, _damageMultiplier, _arrowBurningDamageMultiplier)

class BurningLoveSkill : public CrowdSkill<SkillFamily<DamageType::BurningLove, BurningLoveSkillSet>, 8> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        rain.Stop();
        rain = StartRoutine(Rain(hit.zombie->Position() + Vec3::Up() * _spawnHeight));
    }
    void LoadPrefabExtends() override {
        constexpr int kReady = 100;
        SpawnPool& pool = GunController::spawnPool();
        std::vector<Ref<SceneObject>> arrows;
        for (int i = 0; i < kReady; ++i) arrows.push_back(pool.Spawn(_arrowPrefab));
        for (const auto& arrow : arrows) pool.GiveBack(*arrow);
    }

    // Whatever has landed stays until the rain is over. Then the arrows vanish, one after another.
    Routine<> Rain(Vec3 centre) {
        const auto cap = std::make_shared<DamageCap>();
        cap->most = launch->damage * static_cast<double>(currentSkillSet.maxDamageMultiplier);
        const float start = Time::Now(), end = start + currentSkillSet.shootArrowDuration;
        int count = 0;
        while (Time::Now() < end) {
            constexpr int kMostInFrame = 8;
            const int due = static_cast<int>((Time::Now() - start) / _shootDelay) + 1;
            for (int i = 0; i < kMostInFrame && count < due; ++i) {
                const Vec2 aside = Random::InsideUnitCircle() * _spawnRadius;
                const float left = end - Time::Now() + currentSkillSet.burningDuration;
                launch->Spawn<BurningLoveArrow>(_arrowPrefab, centre + Vec3(aside.x, 0, aside.y),
                                                currentSkillSet, cap,
                                                left + 0.02f * static_cast<float>(++count));
            }
            co_await NextFrame();
        }
        co_await Seconds(currentSkillSet.burningDuration);
        shake.Play(launch->Gun());
    }
    TemplateRef _arrowPrefab;
    float _spawnRadius = 3.5f, _spawnHeight = 9, _shootDelay = 0.06f;
    ShakeCameraData shake;
    RoutineHandle rain;
};
DESCRIBE(BurningLoveSkill, _skillSets, _arrowPrefab, _spawnRadius, _spawnHeight, _shootDelay, shake)

}  // namespace Orvale
