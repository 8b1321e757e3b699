// Arrows rain on the place where an enemy was hit, and hurt everybody on their way down. With the third skill
// set (see SkillFamily), each arrow burns where it lands.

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
    float shootArrowDuration = 3;  // seconds that the rain lasts
    // The most that one rain does to an enemy, in times the damage of the hit that triggered the skill.
    std::int64_t maxDamageMultiplier = 5;
    float burningDuration = 3;     // seconds that the arrows stay after the rain
    bool isBurningArrows = false;  // whether the arrows burn on the ground
};
DESCRIBE(BurningLoveSkillSet, shootArrowDuration, maxDamageMultiplier, burningDuration, isBurningArrows)

class BurningLoveArrow : public SkillItemWith<BurningLoveSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const BurningLoveSkillSet& record, const std::shared_ptr<DamageCap>& capOfRain, float seconds) {
        set = record;
        cap = capOfRain;
        stays = seconds;
    }

private:
    Routine<> Live() override {
        constexpr float kGroundWithin = 2, kTouches = 0.5f, kFireReach = 0.9f;  // metres
        model->SetActive(true);
        fire->SetActive(false);
        const Vec3 below = Position() - Vec3::Up() * _spawnHeight;
        const Vec3 goal = Navigation::Nearest(below, kGroundWithin).value_or(below);
        const Vec3 start = Position();
        const float seconds = Random::Range(minFlyingDuration, maxFlyingDuration);
        Contacts touched;
        for (float age = 0; age < seconds; age += Time::Delta()) {
            SetPosition(Lerp(start, goal, age / seconds));
            // The arrow hits in a column of 1 metre, and is in the middle of this column.
            const Vec3 foot = Position() - Vec3::Up() * 0.5f;
            for (const auto& enemy : touched.New(Targets::InColumn(foot, kTouches, /*height=*/1))) {
                // An enemy who has taken the most that the rain may do to him only flinches.
                const bool isHurt = Hit(*enemy, _damageMultiplier, {.cap = cap.get()});
                if (!isHurt) Hit(*enemy, 0, {.shows = false});
            }
            co_await NextFrame();
        }
        SetPosition(goal);
        fire->SetActive(set.isBurningArrows);
        for (float age = 0; age < stays; age += Time::Delta()) {
            if (set.isBurningArrows)
                Holds::Keep(Targets::InDisc(Position(), kFireReach),
                            {.kind = Hold::Burn, .strength = launch->damage * _arrowBurningDamageMultiplier},
                            this);
            co_await NextFrame();
        }
        model->SetActive(false);
        Effect::Play(_disappearExplosionFX, Position());
    }
    std::shared_ptr<DamageCap> cap;  // shared by all arrows of one rain
    float stays = 0;                 // seconds that the arrow stays in the ground
    Ref<SceneObject> model, fire;
    TemplateRef _disappearExplosionFX;
    // Metres. This must be the same as in BurningLoveSkill, because the arrow looks for the ground so far
    // below its start.
    float _spawnHeight = 9;
    float minFlyingDuration = 0.35f, maxFlyingDuration = 0.5f;  // seconds
    // Parts of the skill's damage: of a hit in flight, and of the fire's first tick
    float _damageMultiplier = 0.5f, _arrowBurningDamageMultiplier = 0.1f;
};
DESCRIBE(BurningLoveArrow, model, fire, _disappearExplosionFX, _spawnHeight, minFlyingDuration,
         maxFlyingDuration, _damageMultiplier, _arrowBurningDamageMultiplier)

// The skill only starts at a boss, or if other enemies are within 8 metres (see CrowdSkill).
class BurningLoveSkill : public CrowdSkill<SkillFamily<DamageType::BurningLove, BurningLoveSkillSet>, 8> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        rain.Stop();  // a new rain ends the last one
        rain = StartRoutine(Rain(hit.zombie->Position() + Vec3::Up() * _spawnHeight));
    }
    // Makes the arrows before the battle, so that the game doesn't stutter when the rain begins.
    void LoadPrefabExtends() override {
        constexpr int kArrows = 100;
        SpawnPool& pool = GunController::spawnPool();
        std::vector<Ref<SceneObject>> arrows;
        for (int i = 0; i < kArrows; ++i) arrows.push_back(pool.Spawn(_arrowPrefab));
        for (const auto& arrow : arrows) pool.GiveBack(*arrow);
    }

    // All arrows stay in the ground until the rain is over. Then they vanish, one after another.
    Routine<> Rain(Vec3 centre) {
        const auto cap = std::make_shared<DamageCap>();
        cap->most = launch->damage * static_cast<double>(currentSkillSet.maxDamageMultiplier);
        const float start = Time::Now(), end = start + currentSkillSet.shootArrowDuration;
        int arrows = 0;
        while (Time::Now() < end) {
            constexpr int kMostInFrame = 8;  // after a slow frame, the missing arrows come in several frames
            constexpr float kVanishApart = 0.02f;  // seconds from one arrow to the next
            // The number of arrows that should have started by now
            const int due = static_cast<int>((Time::Now() - start) / _shootDelay) + 1;
            for (int i = 0; i < kMostInFrame && arrows < due; ++i) {
                ++arrows;
                const Vec2 aside = Random::InsideUnitCircle() * _spawnRadius;
                const float untilAllVanish = end - Time::Now() + currentSkillSet.burningDuration;
                const float stays = untilAllVanish + kVanishApart * static_cast<float>(arrows);
                launch->Spawn<BurningLoveArrow>(_arrowPrefab, centre + Vec3(aside.x, 0, aside.y),
                                                currentSkillSet, cap, stays);
            }
            co_await NextFrame();
        }
        co_await Seconds(currentSkillSet.burningDuration);
        shake.Play(launch->Gun());  // as the first arrows vanish
    }
    TemplateRef _arrowPrefab;
    float _spawnRadius = 3.5f, _spawnHeight = 9;  // metres
    float _shootDelay = 0.06f;                    // seconds from one arrow to the next
    ShakeCameraData shake;
    RoutineHandle rain;
};
DESCRIBE(BurningLoveSkill, _skillSets, _arrowPrefab, _spawnRadius, _spawnHeight, _shootDelay, shake)

}  // namespace Orvale
