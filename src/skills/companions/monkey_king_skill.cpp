// A monkey king comes from behind the player and runs into the crowd. After each of his first four blows, a
// double of him appears and fights on its own. After the king's fifth blow, he and his doubles strike
// together:
//
// 1. Sweep: each of them hurts all enemies on a long way before him.
// 2. Whirl: each of them spins for six seconds, drifts after an enemy, and throws up everybody he touches.

#include <cmath>
#include <set>

#include "core/global_layers_mask.h"
#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/companion.h"
#include "skills/frame/skill_family.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct MonkeyKingSkillSet {
    DESCRIBED_RECORD()
    int amount = 5;  // how many blows each fighter deals, and also how many fighters there are, with the king
    float sizeMul = 1;
    // The damage values are multiplied with the damage of the gun's hit that has set off the skill.
    float damageMultiplier = 2;        // of a blow, of the sweep, and of the first touch in the whirl
    float skillDamageMultiplier = 15;  // what the sweep also deals to the enemy whom the fighter has chosen
    // What the whirl deals to the chosen enemy at its start, and each second to all whom it has touched.
    float ultiDamageMultiplier = 5;
    float slowTime = 3, slowMultiplier = 0.01f;  // seconds, and what is left of an enemy's speed
    float radiusSelectTarget = 7;                // metres: the king prefers enemies at this distance
    bool isActiveSkill = true, isUlti = true;    // whether the sweep comes, and whether the whirl follows it
};
DESCRIBE(MonkeyKingSkillSet, amount, sizeMul, damageMultiplier, skillDamageMultiplier, ultiDamageMultiplier,
         slowTime, slowMultiplier, radiusSelectTarget, isActiveSkill, isUlti)

// The king, or a double of him.
class MonkeyKingWukong : public Companion {
    DESCRIBED(Companion)
public:
    void Init(const MonkeyKingSkillSet& record, const ZombieHandle& first, bool isOneOfHisDoubles) {
        set = record;
        enemy = first;
        isDouble = isOneOfHisDoubles;
        stays = isDouble;  // a double fights one enemy until he is dead, the king changes after each blow
        strikes = set.amount;
        launch->claims.Clear();  // a new fighter may choose any enemy, also one whom another fighter attacks
    }

private:
    Routine<> Live() override {
        constexpr float kGrows = 0.5f;  // seconds
        doubles.clear();
        isCalled = false;
        hasFought = false;
        whirlwind->SetActive(false);
        Effect::Play(_spawnFx, Position());
        Object().SetLocalScale({});
        Tween::Scale(Object(), Vec3::One() * (set.sizeMul * tall), kGrows);
        const RoutineHandle fight = StartRoutine(Fight());
        co_await Until([this] { return isCalled || hasFought; });
        fight.Stop();
        if (isCalled) co_await Sweep();
        if (isCalled && set.isUlti) co_await Whirl();
        co_await Vanish();
    }

    // ---- Each fighter on his own

    // Companion::Live deals all blows of a fighter. If no sweep follows (`isActiveSkill`), the king deals his
    // blows twice, and each fighter vanishes after his last blow.
    Routine<> Fight() {
        co_await Companion::Live();
        if (!set.isActiveSkill && !isDouble) co_await Companion::Live();
        hasFought = !set.isActiveSkill;
    }

    void Strike(ZombieBase& target) override {
        LeaveDouble();
        Hurt(target, set.damageMultiplier);
    }
    void StrikeNobody() override { LeaveDouble(); }

    // Adds a double beside the enemy whom the king strikes. The king and his doubles come from evenly spread
    // directions, like the spokes of a wheel.
    void LeaveDouble() {
        if (isDouble || std::ssize(doubles) >= set.amount - 1) return;
        const float angle = 360 * static_cast<float>(doubles.size() + 1) / static_cast<float>(set.amount);
        const Vec3 ahead = Object().Forward().Flat() * reach, centre = Position() + ahead;
        const Vec3 place = centre - Rotation::AngleAxis(angle, Vec3::Up()) * ahead;
        doubles.push_back(launch->Spawn<MonkeyKingWukong>(
            Object().Original(), {place, Rotation::Look(centre - place)}, set, /*first=*/ZombieHandle(),
            /*isOneOfHisDoubles=*/true));
    }

    void Hurt(ZombieBase& target, float factor) {
        Effect::Play(impactEfx, Targets::AimPoint(target));
        Hit(target, factor);
        launch->Hold(target, {.kind = Hold::Slow,
                              .seconds = set.slowTime,
                              .strength = set.slowMultiplier,
                              .look = "Spellbound"});
    }

    Targets::Zombies Seen() const override { return Targets::Visible(*launch->player); }
    ZombieHandle Choose() override {
        return launch->claims.NextOrRandom(Seen(), Position(), isDouble ? 0 : set.radiusSelectTarget);
    }
    const char* NextBlow() const override {
        constexpr const char* kBlows[] = {"Chop", "Swipe", "Thrust"};
        const int blow = Random::Range(0, static_cast<int>(std::size(kBlows)));
        return kBlows[blow];
    }

    // ---- The sweep and the whirl. The king gives the sign for them: he sets `isCalled` of each fighter

    Routine<> AfterLastBlow() override {
        constexpr float kBeforeSign = 1.25f;  // seconds after the king's last blow; `rest` has passed already
        Animate("Idle");
        if (isDouble || !set.isActiveSkill) co_return;
        co_await Seconds(kBeforeSign - rest);
        for (const auto& other : doubles) other->isCalled = true;
        isCalled = true;
    }

    Routine<> Sweep() {
        constexpr float kAhead = 2, kFar = 20;  // metres: where the sweep begins, and how far it reaches
        constexpr Vec3 kBox{6, 60, 40};         // metres: the size of the box that is swept forwards
        constexpr float kRests = 0.75f;         // seconds
        if (!enemy.IsAlive()) enemy = Choose();
        if (enemy) SetTurn(Rotation::Look((enemy->Position() - Position()).Flat()));
        co_await Swing("Sweep");
        const Vec3 ahead = Object().Forward(), centre = Position() + ahead * kAhead;
        Effect::Play(skillPrefab, centre, Turn())->SetSize(set.sizeMul);
        // The box moves in the fighter's direction, but is not turned with him: its sides stay along the
        // world's axes.
        for (const auto& hit :
             Physics::BoxCastAll(centre, kBox, /*turn=*/{}, ahead, kFar, GlobalLayersMask::ZombieMask))
            if (const auto struckEnemy = hit.collider->Get<ZombieBase>();
                Targets::IsAffectable(struckEnemy.Get()))
                Hit(*struckEnemy, set.damageMultiplier);
        if (enemy.IsAlive()) Hurt(*enemy, set.skillDamageMultiplier);
        if (!isDouble) shakeCameraDataFinal.Play(launch->Gun());
        co_await Seconds(kRests);
    }

    Routine<> Whirl() {
        constexpr float kLasts = 6, kTick = 0.35f, kInTheAir = 3.25f;  // seconds
        constexpr float kHeight = 2.5f;                                // metres
        constexpr int kShown = 5;                                      // each fifth tick shows damage numbers
        std::set<ZombieHandle> touched;
        const float start = Time::Now();
        int ticks = 0;
        whirlwind->SetActive(true);
        co_await Swing("Whirl");
        if (enemy.IsAlive()) Hurt(*enemy, set.ultiDamageMultiplier);
        for (float age = 0; age < kLasts; age = Time::Now() - start) {
            for (const auto& near : Targets::InColumn(Position(), whirlReach, kHeight)) {
                const bool isFirstTouch = touched.insert(near).second;
                if (!isFirstTouch) continue;
                Hit(*near, set.damageMultiplier);
                launch->Hold(*near, {.kind = Hold::Toss, .seconds = kInTheAir});
            }
            if (age >= kTick * static_cast<float>(ticks + 1)) {
                for (const ZombieHandle& victim : touched)
                    if (victim.IsAlive())
                        Hit(*victim, set.ultiDamageMultiplier * kTick, {.shows = ticks % kShown == 0});
                ++ticks;
            }
            Spin(age / kLasts);
            co_await NextFrame();
        }
        whirlwind->SetActive(false);
    }

    // Turns for a frame of the whirl, and drifts towards the enemy along the ground. If the enemy is much
    // higher or lower, for example below a roof, the way to him is straight through the air.
    void Spin(float progress) {
        constexpr float kTurns = 1080;  // degrees a second
        constexpr float kDrifts = 5;    // metres a second
        constexpr float kStep = 1;  // metres: a larger difference in height counts as much higher or lower
        const float degrees = -kTurns * _ultiCurve.At(progress) * Time::Delta();
        SetTurn(Rotation::Euler(0, degrees, 0) * Turn());
        if (!enemy.IsAlive()) enemy = Choose();
        if (!enemy) return;
        const Vec3 to = enemy->Position() - Position();
        if (to.Length() < reach) return;
        const Vec3 goal = std::abs(to.y) > kStep
                              ? enemy->Position()
                              : Targets::StandingPoint(Position()) + to.Normalized().Flat();
        SetPosition(MoveTowards(Position(), goal, kDrifts * Time::Delta()));
    }

    Routine<> Vanish() {
        constexpr float kStands = 1.5f, kSmokes = 0.4f, kShrinks = 0.6f;  // seconds
        Animate("Idle");
        co_await Seconds(kStands);
        Effect::Play(_endFx, Position());
        co_await Seconds(kSmokes);
        Tween::Scale(Object(), /*scale=*/{}, kShrinks);
        co_await Seconds(kShrinks);
    }

    MonkeyKingSkillSet set;
    TemplateRef _spawnFx, _endFx, impactEfx, skillPrefab;  // effects; `skillPrefab` is that of the sweep
    Ref<SceneObject> whirlwind;                            // the effect of the whirl
    Curve _ultiCurve = Curve::Constant(1);  // how fast the whirl spins, from its start to its end
    ShakeCameraData shakeCameraDataFinal;
    float whirlReach = 1.8f;  // metres
    float tall = 1.25f;       // times the size of a man

    bool isDouble = false;
    bool isCalled = false;                       // whether the king has given the sign for the sweep
    bool hasFought = false;                      // whether all blows are over and no sign will come
    std::vector<Ref<MonkeyKingWukong>> doubles;  // only the king has some
};
DESCRIBE(MonkeyKingWukong, _spawnFx, _endFx, impactEfx, skillPrefab, whirlwind, _ultiCurve,
         shakeCameraDataFinal, whirlReach, tall)

class MonkeyKingSkill : public SkillFamily<DamageType::MonkeyKing, MonkeyKingSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kBehind = 6.5f, kAhead = 3.5f;  // metres: together 3 m behind the player
        const Vec3 forward = player->Object().Forward(), ahead = forward.Flat().Normalized();
        const Vec3 place = player->Position() - forward * kBehind + ahead * kAhead;
        launch->Spawn<MonkeyKingWukong>(_wukongPrefab, {Targets::StandingPoint(place), Rotation::Look(ahead)},
                                        currentSkillSet, ZombieHandle(hit.zombie),
                                        /*isOneOfHisDoubles=*/false);
    }

    TemplateRef _wukongPrefab;
};
DESCRIBE(MonkeyKingSkill, _skillSets, _wukongPrefab)

}  // namespace Orvale
