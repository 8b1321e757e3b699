// A monkey king comes from behind the player and runs into the crowd. Each of his first four blows leaves a
// double of him, who fights on his own. After the king's fifth they all sweep their staffs together, and then
// whirl.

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
    int amount = 5;  // blows of each, before they wait for the others
    float sizeMul = 1;
    float damageMultiplier = 2;        // of a blow, of the sweep, and of the whirl's first touch
    float skillDamageMultiplier = 15;  // of the sweep, to the one he goes for
    float ultiDamageMultiplier = 5;    // of the whirl, to the one he goes for and to all whom it has touched
    float slowTime = 3, slowMultiplier = 0.01f;
    float radiusSelectTarget = 7;  // the king likes them so far away
    bool isActiveSkill = true, isUlti = true;
};
DESCRIBE(MonkeyKingSkillSet, amount, sizeMul, damageMultiplier, skillDamageMultiplier, ultiDamageMultiplier,
         slowTime, slowMultiplier, radiusSelectTarget, isActiveSkill, isUlti)

class MonkeyKingWukong : public Companion {
    DESCRIBED(Companion)
public:
    void Init(const MonkeyKingSkillSet& record, const ZombieHandle& first, const TemplateRef& likeness,
              bool isOneOfHisDoubles) {
        set = record;
        enemy = first;
        own = likeness;
        isDouble = stays = isOneOfHisDoubles;
        strikes = set.amount;
        launch->claims.Clear();
    }

private:
    Routine<> Live() override {
        constexpr float kGrows = 0.5f;
        doubles.clear();
        isCalled = hasFought = false;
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

    // ---- Each by himself

    // Where they don't sweep, the king fights on for another round.
    Routine<> Fight() {
        co_await Companion::Live();
        if (!set.isActiveSkill && !isDouble) co_await Companion::Live();
        hasFought = !set.isActiveSkill;
    }

    void Strike(ZombieBase& struckOne) override {
        LeaveDouble();
        Hurt(struckOne, set.damageMultiplier);
    }
    void StrikeNobody() override { LeaveDouble(); }

    // Each on a side of its own of whom he strikes.
    void LeaveDouble() {
        if (isDouble || std::ssize(doubles) >= set.amount - 1) return;
        const float angle = 360 * static_cast<float>(doubles.size() + 1) / static_cast<float>(set.amount);
        const Vec3 ahead = Object().Forward().Flat() * reach, struck = Position() + ahead;
        const Vec3 place = struck - Rotation::AngleAxis(angle, Vec3::Up()) * ahead;
        doubles.push_back(launch->Spawn<MonkeyKingWukong>(own, {place, Rotation::Look(struck - place)}, set,
                                                          ZombieHandle(), own, true));
    }

    void Hurt(ZombieBase& one, float factor) {
        Effect::Play(impactEfx, Targets::AimPoint(one));
        Hit(one, factor);
        launch->Hold(one, {.kind = Hold::Slow,
                           .seconds = set.slowTime,
                           .strength = set.slowMultiplier,
                           .look = "Spellbound"});
    }

    Targets::Zombies Seen() const override { return Targets::Visible(*launch->player); }
    ZombieHandle Choose() override {
        return launch->claims.Next(Seen(), Position(), isDouble ? 0 : set.radiusSelectTarget);
    }
    const char* NextBlow() const override {
        constexpr const char* kBlows[] = {"Chop", "Swipe", "Thrust"};
        return kBlows[Random::Range(0, 3)];
    }

    // ---- All together, when the king gives the sign

    Routine<> Leave() override {
        constexpr float kBetween = 1.25f;  // the king's last blow and the sign
        Animate("Idle");
        if (isDouble || !set.isActiveSkill) co_return;
        co_await Seconds(kBetween - rest);
        for (const auto& one : doubles) one->isCalled = true;
        isCalled = true;
    }

    Routine<> Sweep() {
        constexpr float kAhead = 2, kFar = 20, kRests = 0.75f;
        if (!enemy.IsAlive()) enemy = Choose();
        if (enemy) SetTurn(Rotation::Look((enemy->Position() - Position()).Flat()));
        co_await Swing("Sweep");
        const Vec3 ahead = Object().Forward(), centre = Position() + ahead * kAhead;
        Effect::Play(skillPrefab, centre, Turn())->SetSize(set.sizeMul);
        // The lane lies along the world's axes, whichever way he looks.
        for (const auto& hit :
             Physics::BoxCastAll(centre, {6, 60, 40}, {}, ahead, kFar, GlobalLayersMask::ZombieMask))
            if (const auto near = hit.collider->Get<ZombieBase>(); Targets::IsAffectable(near.Get()))
                Hit(*near, set.damageMultiplier);
        if (enemy.IsAlive()) Hurt(*enemy, set.skillDamageMultiplier);
        if (!isDouble) shakeCameraDataFinal.Play(launch->Gun());
        co_await Seconds(kRests);
    }

    Routine<> Whirl() {
        constexpr float kSeconds = 6, kTick = 0.35f, kInTheAir = 3.25f;
        std::set<ZombieHandle> touched;
        const float start = Time::Now();
        int ticks = 0;
        whirlwind->SetActive(true);
        co_await Swing("Whirl");
        if (enemy.IsAlive()) Hurt(*enemy, set.ultiDamageMultiplier);
        for (float age = 0; age < kSeconds; age = Time::Now() - start) {
            for (const auto& near : Targets::InColumn(Position(), whirlReach, 2.5f))
                if (touched.insert(near).second) {
                    Hit(*near, set.damageMultiplier);
                    launch->Hold(*near, {.kind = Hold::Toss, .seconds = kInTheAir});
                }
            if (age >= kTick * static_cast<float>(ticks + 1)) {
                for (const ZombieHandle& one : touched)
                    if (one.IsAlive()) Hit(*one, set.ultiDamageMultiplier * kTick, {.shows = ticks % 5 == 0});
                ++ticks;
            }
            Spin(age / kSeconds);
            co_await NextFrame();
        }
        whirlwind->SetActive(false);
    }

    // He drifts after his enemy, on the ground; also down from a roof.
    void Spin(float progress) {
        constexpr float kTurns = 1080, kDrifts = 5, kStep = 1;
        SetTurn(Rotation::Euler(0, -kTurns * _ultiCurve.At(progress) * Time::Delta(), 0) * Turn());
        if (!enemy.IsAlive()) enemy = Choose();
        if (!enemy) return;
        const Vec3 to = enemy->Position() - Position();
        if (to.Length() < reach) return;
        const Vec3 goal = std::abs(to.y) > kStep ? enemy->Position()
                                                 : Targets::GroundPoint(Position()) + to.Normalized().Flat();
        SetPosition(MoveTowards(Position(), goal, kDrifts * Time::Delta()));
    }

    Routine<> Vanish() {
        constexpr float kStands = 1.5f, kSmokes = 0.4f, kShrinks = 0.6f;
        Animate("Idle");
        co_await Seconds(kStands);
        Effect::Play(_endFx, Position());
        co_await Seconds(kSmokes);
        Tween::Scale(Object(), {}, kShrinks);
        co_await Seconds(kShrinks);
    }

    MonkeyKingSkillSet set;
    TemplateRef own, _spawnFx, _endFx, impactEfx, skillPrefab;
    Ref<SceneObject> whirlwind;
    Curve _ultiCurve = Curve::Constant(1);
    ShakeCameraData shakeCameraDataFinal;
    float whirlReach = 1.8f, tall = 1.25f;  // against a man

    bool isDouble = false, isCalled = false, hasFought = false;
    std::vector<Ref<MonkeyKingWukong>> doubles;
};
DESCRIBE(MonkeyKingWukong, _spawnFx, _endFx, impactEfx, skillPrefab, whirlwind, _ultiCurve,
         shakeCameraDataFinal, whirlReach, tall)

class MonkeyKingSkill : public SkillFamily<DamageType::MonkeyKing, MonkeyKingSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        constexpr float kBehind = 6.5f, kAhead = 3.5f;
        const Vec3 forward = player->Object().Forward(), ahead = forward.Flat().Normalized();
        const Vec3 place = player->Position() - forward * kBehind + ahead * kAhead;
        launch->Spawn<MonkeyKingWukong>(_wukongPrefab, {Targets::GroundPoint(place), Rotation::Look(ahead)},
                                        currentSkillSet, ZombieHandle(hit.zombie), _wukongPrefab, false);
    }

    TemplateRef _wukongPrefab;
};
DESCRIBE(MonkeyKingSkill, _skillSets, _wukongPrefab)

}  // namespace Orvale
