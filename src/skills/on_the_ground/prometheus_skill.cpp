// Three bowls of fire are thrown at the ground around whoever was hit. Each bursts, lies there as a pool that
// sets on fire whoever walks in, and bursts once more.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/burns.h"
#include "skills/frame/riding_mark.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/throws.h"
#include "skills/frame/vanish.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct PrometheusSkillSet {
    DESCRIBED_RECORD()
    int amount = 3;
    float sizeMul = 1;
    float slowTime = 1.5f, slowMultiplier = 0.01f;
    float range = 4, damageMultiplier = 20;
    float toxicTime = 4;  // of a pool, and of its fire; 0: there is none
    float attackDuration = 0.75f, burningTime = 6, burningDamageMultiplier = 1.75f;
    bool isUltimate = true;  // the second burst comes
    float ultimateDamageMultiplier = 20;
};
DESCRIBE(PrometheusSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, damageMultiplier, toxicTime,
         attackDuration, burningTime, burningDamageMultiplier, isUltimate, ultimateDamageMultiplier)

// Shows who burns from the second burst, for as long.
class PrometheusMark : public RidingMark {
    DESCRIBED(RidingMark)
};
DESCRIBE(PrometheusMark)

class PrometheusItem : public SkillItemWith<PrometheusSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const PrometheusSkillSet& record, Vec3 to) {
        SkillItemWith::Init(record);
        _destination = to;
    }

private:
    Routine<> Live() override {
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetActive(true);
        _toxicEfx->SetActive(false);
        co_await Throws::Fly(Object(), *_goView, {.to = _destination});
        _goView->SetActive(false);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul);
        Hit(Targets::InDisc(Position(), set.range), set.damageMultiplier);
        shakeCameraData.Play(launch->Gun());
        if (set.toxicTime <= 0) co_return;

        _toxicEfx->SetActive(true);
        Contacts touched;
        for (float age = 0; age < set.toxicTime; age += Time::Delta()) {
            for (const auto& enemy : touched.New(Targets::InDisc(Position(), toxicRange)))
                BurningZombie(*enemy, set.toxicTime);
            co_await NextFrame();
        }
        if (set.isUltimate) Ultimate();
        co_await Vanish(Object());
    }

    void Ultimate() const {
        Effect::Play(_efxUltimate, Position())->SetSize(set.sizeMul);
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            Hit(*enemy, set.ultimateDamageMultiplier);
            launch->Hold(*enemy,
                         {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
            BurningZombie(*enemy, set.burningTime);
            launch->AddMark(*enemy, _markPrefab, {}, set.burningTime);
        }
        shakeCameraDataFinal.Play(launch->Gun());
    }

    void BurningZombie(ZombieBase& enemy, float seconds) const {
        Burns::Begin(enemy,
                     {.seconds = seconds,
                      .factor = set.burningDamageMultiplier,
                      .every = set.attackDuration,
                      .showsEach = 1,
                      .flinches = true,
                      .look = "Ablaze",
                      .touch = bodyHitImpactEfx},
                     launch);
    }

    Vec3 _destination;
    float toxicRange = 3;
    Ref<SceneObject> _goView, _toxicEfx;
    TemplateRef _efxExplose, _efxUltimate, bodyHitImpactEfx, _markPrefab;
    ShakeCameraData shakeCameraData, shakeCameraDataFinal;
};
DESCRIBE(PrometheusItem, toxicRange, _goView, _toxicEfx, _efxExplose, _efxUltimate, bodyHitImpactEfx,
         _markPrefab, shakeCameraData, shakeCameraDataFinal)

class PrometheusSkill : public SkillFamily<DamageType::Prometheus, PrometheusSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        StartRoutine(SpawnSkillItem(Throws::BesideGun(*player), hit.zombie->Position(), currentSkillSet));
    }

    Routine<> SpawnSkillItem(Vec3 start, Vec3 centre, PrometheusSkillSet set) {
        constexpr float kScatter = 6;  // metres
        constexpr float kBetween = 1;  // seconds
        for (int i = 0; i < set.amount; ++i) {
            const Vec2 aside = Random::InsideUnitCircle() * kScatter;
            launch->Spawn<PrometheusItem>(_skillItem, start, set,
                                          Targets::StandingPoint(centre + Vec3(aside.x, 0, aside.y)));
            co_await Seconds(kBetween);
        }
    }
    TemplateRef _skillItem;
};
DESCRIBE(PrometheusSkill, _skillSets, _skillItem)

}  // namespace Orvale
