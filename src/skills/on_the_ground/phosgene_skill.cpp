// A gas bomb is thrown at the enemy who was hit. When it bursts, all enemies around it lose health for some
// seconds, and four small bombs hop out of it, which do the same. Each of the five bombs leaves a cloud of
// gas. The cloud slows whoever comes into it, and swallows him if he is weak. At the end, the large bomb's
// cloud explodes.

#include "config/tables/enemies/config_zombie.h"
#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "engine/math/numbers.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/burns.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "skills/frame/throws.h"
#include "skills/frame/vanish.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// All damage values are multiples of the damage of the hit that set the skill off.
struct PhosgeneSkillSet {
    DESCRIBED_RECORD()
    int amount = 1;  // large bombs
    float sizeMul = 1;
    float slowTime = 6, slowMultiplier = 0.2f;           // seconds, and what is left of the speed, in a cloud
    float range = 5, damageMultiplier = 5;               // metres and damage of a bomb's burst
    float toxicTime = 7;                                 // seconds that a cloud lasts; 0: there are no clouds
    int childAmount = 4;                                 // small bombs
    float attackDuration = 0.15f;                        // seconds from one loss of health to the next
    float burningTime = 6, burningDamageMultiplier = 4;  // seconds, and the damage in each of them
    float hpKillImmediately = 30;  // a cloud swallows enemies whose health is below this many hits
    float toxicExplodeDamageMultiplier = 30, toxicExplodeRange = 12;  // damage 0: no explosion
};
DESCRIBE(PhosgeneSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, damageMultiplier, toxicTime,
         childAmount, attackDuration, burningTime, burningDamageMultiplier, hpKillImmediately,
         toxicExplodeDamageMultiplier, toxicExplodeRange)

// Swallows an enemy: it first stretches him, then shrinks him to almost nothing, and then kills him. If the
// enemy dies too early, survives or rises again, he gets his size back. At the end of the battle, all enemies
// who are still being swallowed get it back, too.
class PhosgeneSwallow : public SkillMark {
    DESCRIBED(SkillMark)
    Routine<> Live() override {
        constexpr float kChanges = 0.75f, kChangesBack = 0.2f;  // seconds
        constexpr Vec3 kStretched{3, 0.9f, 0.9f}, kShrunk{0.05f, 0.05f, 0.05f};
        isSwallowed = false;
        for (const Vec3 shape : {kStretched, kShrunk})
            if (Enemy().IsAlive()) co_await Reshape(shape, kChanges);
        if (Enemy().IsAlive()) {
            Hit(*Enemy(), 1, {.push = 0, .shows = false, .kills = true});
            isSwallowed = !Enemy().IsAlive();
        }
        // A dead enemy stays tiny until his body is gone. Some kinds rise again, and then need their size.
        if (isSwallowed) co_await Until([this] { return !Enemy() || Enemy().IsAlive(); });
        isSwallowed = false;
        if (Enemy()) co_await Reshape(Vec3::One(), kChangesBack);
    }
    // Changes the enemy's size, to `shape` times his usual one. This stops early if he dies or rises again.
    // For a dead enemy it runs in real time, because the camera may be showing his death while game time
    // stands still.
    Routine<> Reshape(Vec3 shape, float seconds) {
        const bool wasAlive = Enemy().IsAlive();
        const Vec3 from = Enemy()->Object().LocalScale(), to = Enemy()->zombieConfig->scale * shape;
        for (float age = 0; Enemy() && Enemy().IsAlive() == wasAlive && age < seconds;
             age += wasAlive ? Time::Delta() : Time::UnscaledDelta()) {
            Enemy()->Object().SetLocalScale(Lerp(from, to, SmoothStep(age / seconds)));
            co_await NextFrame();
        }
    }
    void OnEnd() override {
        if (Enemy() && !isSwallowed) Enemy()->Object().SetLocalScale(Enemy()->zombieConfig->scale);
    }
    bool isSwallowed = false;  // whether the enemy is dead because of this mark
};
DESCRIBE(PhosgeneSwallow)

// One of the bombs, with its cloud
class PhosgeneItem : public SkillItemWith<PhosgeneSkillSet> {
    DESCRIBED(SkillItem)
public:
    // `index` is 0 for a large bomb, and counts the small ones from 1.
    void Init(const PhosgeneSkillSet& record, Vec3 to, int index) {
        SkillItemWith::Init(record);
        _destination = to;
        skillIndex = index;
    }

private:
    bool IsMain() const { return skillIndex == 0; }

    Routine<> Live() override {
        constexpr float kSmall = 0.6f;    // size of a small bomb
        constexpr float kUntilBurst = 1;  // seconds on the ground
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetLocalScale(Vec3::One() * (IsMain() ? 1 : kSmall));
        _goView->SetActive(true);
        _toxicEfx->SetActive(false);
        co_await Leap();
        Effect::Play(_reachEfx, Position());
        co_await Seconds(kUntilBurst);
        Explode();
        if (set.toxicTime > 0) co_await Linger();
    }

    // A small bomb hops twice, and the second hop is lower and faster. `rise` is the height of a hop for each
    // metre of its length. In each hop the bomb turns over four and a half times.
    Routine<> Leap() {
        if (IsMain()) co_return co_await Throws::Fly(Object(), *_goView, {.to = _destination});
        const Vec3 halfway = Lerp(Position(), _destination, 0.5f);
        co_await Throws::Fly(Object(), *_goView,
                             {.to = halfway, .rise = 5.0f / 7, .seconds = 1.09375f, .degrees = -1620});
        co_await Throws::Fly(Object(), *_goView,
                             {.to = _destination, .rise = 2.0f / 7, .seconds = 0.65625f, .degrees = -1620});
    }

    void Explode() const {
        constexpr float kToSmallBombs = 6;   // metres to the places where the small bombs land
        constexpr float kSmallBlast = 0.7f;  // size of a small bomb's explosion
        _goView->SetActive(false);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul * (IsMain() ? 1 : kSmallBlast));
        for (const auto& enemy : Targets::InDisc(Position(), set.range)) {
            Hit(*enemy, set.damageMultiplier);
            Burns::Begin(*enemy,
                         {.seconds = set.burningTime,
                          .factor = set.burningDamageMultiplier,
                          .every = set.attackDuration,
                          .look = "Gassed",
                          .touch = bodyHitImpactEfx},
                         launch);
        }
        shakeCameraDataFinal.Play(launch->Gun());
        if (!IsMain()) return;
        int index = 0;  // the small bombs use the same template as the large one
        for (const Vec3 point : DUtil::GenerateCirclePoints(Position(), set.childAmount, kToSmallBombs)) {
            ++index;
            launch->Spawn<PhosgeneItem>(Object().Original(), Position(), set, point, index);
        }
    }

    // The life of the bomb's cloud
    Routine<> Linger() {
        _toxicEfx->SetActive(true);
        Contacts touched;
        for (float age = 0; age < set.toxicTime; age += Time::Delta()) {
            for (const auto& enemy : touched.New(Targets::InDisc(Position(), toxicRange))) {
                launch->Hold(*enemy,
                             {.kind = Hold::Slow, .seconds = set.slowTime, .strength = set.slowMultiplier});
                AbsorbZombie(*enemy);
            }
            co_await NextFrame();
        }
        if (IsMain() && set.toxicExplodeDamageMultiplier > 0) {
            Effect::Play(_toxicExplodeEfx, Position());
            for (const auto& enemy : Targets::InDisc(Position(), set.toxicExplodeRange)) {
                Effect::Play(impactEfx, enemy->Position());
                Hit(*enemy, set.toxicExplodeDamageMultiplier);
            }
        }
        co_await Vanish(Object());
    }

    // Swallows the enemy if he is weak. Bosses and carriers of a parasite are spared. An enemy who doesn't
    // have his usual size is being swallowed already, perhaps by a cloud of the player's double.
    void AbsorbZombie(ZombieBase& enemy) const {
        const bool hasUsualSize = enemy.Object().LocalScale() == enemy.zombieConfig->scale;
        if (hasUsualSize && enemy.CurTotalHP() < launch->damage * set.hpKillImmediately && !enemy.IsBoss() &&
            !enemy.hasParasite())
            launch->Mark(enemy, _absorbPrefab);
    }

    Vec3 _destination;
    int skillIndex = 0;                         // 0 for a large bomb
    float toxicRange = 3;                       // metres: the cloud's radius
    Ref<SceneObject> _goView, _toxicEfx;        // the bomb and its cloud
    TemplateRef _reachEfx;                      // the effect of the bomb's landing
    TemplateRef _efxExplose, _toxicExplodeEfx;  // the explosions of the bomb and of the cloud
    TemplateRef impactEfx;                      // on an enemy whom the cloud's explosion hits
    TemplateRef bodyHitImpactEfx;               // on an enemy at each loss of health
    TemplateRef _absorbPrefab;                  // the mark PhosgeneSwallow
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(PhosgeneItem, toxicRange, _goView, _toxicEfx, _reachEfx, _efxExplose, _toxicExplodeEfx, impactEfx,
         bodyHitImpactEfx, _absorbPrefab, shakeCameraDataFinal)

class PhosgeneSkill : public SkillFamily<DamageType::Phosgene, PhosgeneSkillSet> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        Claims chosen;
        for (int i = 0; i < currentSkillSet.amount; ++i)
            if (const auto target = chosen.NextOrFirst(Targets::All(), hit.zombie->Position()))
                launch->Spawn<PhosgeneItem>(_skillItem, Throws::BesideGun(*player), currentSkillSet,
                                            target->Position(), /*index=*/0);
    }
    TemplateRef _skillItem;
};
DESCRIBE(PhosgeneSkill, _skillSets, _skillItem)

}  // namespace Orvale
