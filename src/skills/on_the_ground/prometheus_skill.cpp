// Bowls of fire are thrown at the ground around the enemy who was hit. A bowl bursts as it lands and leaves a
// pool of fire, which sets on fire whoever walks into it. At the end, the pool bursts too.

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

// All damage values are multiples of the damage of the hit that set the skill off.
struct PrometheusSkillSet {
    DESCRIBED_RECORD()
    int amount = 3;  // bowls
    float sizeMul = 1;
    float slowTime = 1.5f;         // seconds that enemies are slow after the last burst
    float slowMultiplier = 0.01f;  // what is then left of their speed
    float range = 4;               // metres that both bursts reach
    float damageMultiplier = 20;   // damage of the first burst
    // Seconds that a pool lasts. An enemy who walks into it burns for as long. 0: there is no pool.
    float toxicTime = 4;
    float attackDuration = 0.75f;           // seconds between two strikes of a fire
    float burningTime = 6;                  // seconds that enemies burn after the last burst
    float burningDamageMultiplier = 1.75f;  // damage of any fire, in a second
    bool isUltimate = true;                 // whether the pool bursts at its end
    float ultimateDamageMultiplier = 20;    // damage of this last burst
};
DESCRIBE(PrometheusSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, damageMultiplier, toxicTime,
         attackDuration, burningTime, burningDamageMultiplier, isUltimate, ultimateDamageMultiplier)

// This mark shows who burns because of the last burst. It does nothing else, and lasts as long as the fire.
class PrometheusMark : public RidingMark {
    DESCRIBED(RidingMark)
};
DESCRIBE(PrometheusMark)

// A bowl, and then its pool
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

    // The last burst, at the end of the pool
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
    float toxicRange = 3;                 // metres: the pool's radius
    Ref<SceneObject> _goView, _toxicEfx;  // the bowl and the pool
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
        constexpr float kScatter = 6;  // metres from the enemy within which the bowls land
        constexpr float kBetween = 1;  // seconds from one bowl to the next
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
