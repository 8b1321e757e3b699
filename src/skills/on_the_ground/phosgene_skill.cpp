// A gas bomb is thrown at whoever was hit. Its burst sets all around on fire and lets four small ones hop
// out. Each leaves a cloud that slows whoever comes in, and swallows the weak. The first cloud bursts at
// last.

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

struct PhosgeneSkillSet {
    DESCRIBED_RECORD()
    int amount = 1;
    float sizeMul = 1;
    float slowTime = 6, slowMultiplier = 0.2f;
    float range = 5, damageMultiplier = 5;
    float toxicTime = 7;  // of a cloud; 0: there is none
    int childAmount = 4;
    float attackDuration = 0.15f, burningTime = 6, burningDamageMultiplier = 4;
    float hpKillImmediately = 30;  // whose health is less than so many hits is swallowed
    float toxicExplodeDamageMultiplier = 30, toxicExplodeRange = 12;
};
DESCRIBE(PhosgeneSkillSet, amount, sizeMul, slowTime, slowMultiplier, range, damageMultiplier, toxicTime,
         childAmount, attackDuration, burningTime, burningDamageMultiplier, hpKillImmediately,
         toxicExplodeDamageMultiplier, toxicExplodeRange)

// Draws its enemy long, then into almost nothing, and takes what is left of him. Whoever dies meanwhile,
// lives through it or rises again gets his size back, and so does everybody when the battle ends.
class PhosgeneSwallow : public SkillMark {
    DESCRIBED(SkillMark)
    Routine<> Live() override {
        constexpr float kEach = 0.75f, kBack = 0.2f;  // seconds
        isSwallowed = false;
        for (const Vec3 shape : {Vec3{3, 0.9f, 0.9f}, Vec3::One() * 0.05f})
            if (Enemy().IsAlive()) co_await Draw(shape, kEach);
        if (Enemy().IsAlive()) {
            Hit(*Enemy(), 1, {.push = 0, .shows = false, .kills = true});
            isSwallowed = !Enemy().IsAlive();
        }
        if (isSwallowed) co_await Until([this] { return !Enemy() || Enemy().IsAlive(); });
        isSwallowed = false;
        if (Enemy()) co_await Draw(Vec3::One(), kBack);
    }
    // Until he dies. A kill-cam may be showing a dead one, while time stands.
    Routine<> Draw(Vec3 shape, float seconds) {
        const bool isAlive = Enemy().IsAlive();
        const Vec3 from = Enemy()->Object().LocalScale(), to = Enemy()->zombieConfig->scale * shape;
        for (float age = 0; Enemy() && Enemy().IsAlive() == isAlive && age < seconds;
             age += isAlive ? Time::Delta() : Time::UnscaledDelta()) {
            Enemy()->Object().SetLocalScale(Lerp(from, to, SmoothStep(age / seconds)));
            co_await NextFrame();
        }
    }
    void OnEnd() override {
        if (Enemy() && !isSwallowed) Enemy()->Object().SetLocalScale(Enemy()->zombieConfig->scale);
    }
    bool isSwallowed = false;
};
DESCRIBE(PhosgeneSwallow)

class PhosgeneItem : public SkillItemWith<PhosgeneSkillSet> {
    DESCRIBED(SkillItem)
public:
    void Init(const PhosgeneSkillSet& record, Vec3 to, int place) {
        SkillItemWith::Init(record);
        _destination = to, skillIndex = place;
    }

private:
    bool IsMain() const { return skillIndex == 0; }

    Routine<> Live() override {
        constexpr float kSmall = 0.6f;  // times as large
        constexpr float kWaits = 1;     // seconds
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        _goView->SetLocalScale(Vec3::One() * (IsMain() ? 1 : kSmall));
        _goView->SetActive(true);
        _toxicEfx->SetActive(false);
        co_await Leap();
        Effect::Play(_reachEfx, Position());
        co_await Seconds(kWaits);
        Explode();
        if (set.toxicTime > 0) co_await Linger();
    }

    // A small one hops twice, the second time lower and faster.
    Routine<> Leap() {
        if (IsMain()) co_return co_await Throws::Fly(Object(), *_goView, {.to = _destination});
        const Vec3 halfway = Lerp(Position(), _destination, 0.5f);
        co_await Throws::Fly(Object(), *_goView,
                             {.to = halfway, .rise = 5.0f / 7, .seconds = 1.09375f, .degrees = -1620});
        co_await Throws::Fly(Object(), *_goView,
                             {.to = _destination, .rise = 2.0f / 7, .seconds = 0.65625f, .degrees = -1620});
    }

    void Explode() const {
        constexpr float kFarApart = 6;  // metres
        _goView->SetActive(false);
        Effect::Play(_efxExplose, Position())->SetSize(set.sizeMul * (IsMain() ? 1 : 0.7f));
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
        int place = 0;
        for (const Vec3 point : DUtil::GenerateCirclePoints(Position(), set.childAmount, kFarApart))
            launch->Spawn<PhosgeneItem>(Object().Original(), Position(), set, point, ++place);
    }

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

    // Once, however many clouds he touches, also of the player's double.
    void AbsorbZombie(ZombieBase& enemy) const {
        if (enemy.Object().LocalScale() == enemy.zombieConfig->scale &&
            enemy.CurTotalHP() < launch->damage * set.hpKillImmediately && !enemy.IsBoss() &&
            !enemy.hasParasite())
            launch->Mark(enemy, _absorbPrefab);
    }

    Vec3 _destination;
    int skillIndex = 0;
    float toxicRange = 3;
    Ref<SceneObject> _goView, _toxicEfx;
    TemplateRef _reachEfx, _efxExplose, _toxicExplodeEfx, impactEfx, bodyHitImpactEfx, _absorbPrefab;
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
                                            target->Position(), 0);
    }
    TemplateRef _skillItem;
};
DESCRIBE(PhosgeneSkill, _skillSets, _skillItem)

}  // namespace Orvale
