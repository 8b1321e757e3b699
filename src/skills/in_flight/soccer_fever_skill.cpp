// The first hit that sets off this skill starts it for the rest of the battle. From then on, a football lies
// ready at the player's feet. The ball is kicked every ten seconds, and with the third skill set (see
// SkillFamily) also whenever a ball kills an enemy. A ball runs from one enemy to the next, and to a boss
// first. It has the colour of a special ammunition, and affects enemies as this ammunition does. For example,
// a ball of "Cryo" makes them slow.

#include <algorithm>
#include <array>
#include <set>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/ammunition/charges.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class SoccerFeverSkill;

// Damage values are multiples of the damage of the hit that triggered the skill.
struct SoccerFeverSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float lifeTime = 6;  // seconds that a ball runs
    float damageMultiplier = 5;
    bool isExplose = true;                // whether the ball explodes at its end
    float exploseRange = 4;               // metres
    bool isRespawnWhenKillZombie = true;  // whether a kill sends off the next ball
};
DESCRIBE(SoccerFeverSkillSet, sizeMul, lifeTime, damageMultiplier, isExplose, exploseRange,
         isRespawnWhenKillZombie)

// A ball.
class SoccerFeverItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    enum class State { Grows, Waits, Runs, Ends };

    // A ball with an enemy starts as soon as it has grown. Without one it waits until it is kicked.
    void Init(const SoccerFeverSkillSet& record, SpecialBulletType kind, const ZombieHandle& enemy,
              const Ref<SoccerFeverSkill>& kicker) {
        constexpr int kAmmunitionLevel = 1;
        set = record;
        charge = kind;
        skill = kicker;
        target = enemy;
        isKicked = static_cast<bool>(enemy);
        state = State::Grows;
        ammunition = Charges::Load(kind, kAmmunitionLevel);
        Charges::Paint(Object(), kind);
    }
    State CurrentState() const { return state; }
    void Kick() { isKicked = true; }

private:
    Routine<> Live() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    bool ChooseTarget();
    void Touch(ZombieBase& enemy);
    void Strike(ZombieBase& enemy) const;

    SoccerFeverSkillSet set;
    SpecialBulletType charge = SpecialBulletType::None;  // the kind of ammunition
    std::vector<SpecialBullet> ammunition;               // the ball's effects on enemies; All has several
    Ref<SoccerFeverSkill> skill;
    ZombieHandle target;
    State state = State::Grows;
    bool isKicked = false;
    bool bursts = false;             // whether the ball ends now, at the enemy whom it has just met
    std::set<ZombieHandle> touched;  // enemies whom the ball has met, and won't choose again
    Vec3 last, moveDir;              // the ball's place in the last frame, and the direction to its target
    float _accelerationMul = 1;      // grows while the ball runs

    // Objects and values of the template
    Ref<SceneObject> ball;
    Ref<RigidBody> Rb;
    float reach = 0.7f;              // metres; how near to the ball's way an enemy is hit, at size 1
    float ForceStrenght = 85;        // metres per second squared, at first
    float RandomHitDirStrenght = 4;  // how hard an enemy pushes the ball aside, in times ForceStrenght
    TemplateRef impactPrefab, explosePrefab;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(SoccerFeverItem, ball, Rb, reach, ForceStrenght, RandomHitDirStrenght, impactPrefab, explosePrefab,
         shakeCameraData)

class SoccerFeverSkill : public SkillFamily<DamageType::SoccerFever, SoccerFeverSkillSet> {
    DESCRIBED(BaseSkill)
public:
    // Kicks the ball that lies ready, which chooses its enemy itself. If there is none, makes a new ball: it
    // starts at once if `at` names an enemy, and otherwise lies ready for the next call. While the newest
    // ball still grows, nothing happens, and the result is false.
    bool Kick(const ZombieHandle& at) {
        using State = SoccerFeverItem::State;
        std::erase_if(balls, [](const auto& ball) { return !ball || !ball->IsOut(); });
        const auto ready =
            std::ranges::find(balls, State::Waits, [](const auto& ball) { return ball->CurrentState(); });
        if (ready != balls.end()) {
            (*ready)->Kick();
            return true;
        }
        if (!balls.empty() && balls.back()->CurrentState() == State::Grows) return false;

        constexpr std::array kKinds{SpecialBulletType::Doom,     SpecialBulletType::Incendiary,
                                    SpecialBulletType::Cryo,     SpecialBulletType::Corrosive,
                                    SpecialBulletType::Electric, SpecialBulletType::All};
        // With the first skill set, no ball has all kinds at once. Such a ball has a skill set of its own,
        // which is the last one.
        const int kindCount = Tier() == 0 ? 5 : 6;
        const SpecialBulletType kind = kKinds[Random::Range(0, kindCount)];
        SoccerFeverSkillSet record = kind == SpecialBulletType::All ? _skillSets.back() : currentSkillSet;
        record.isExplose = currentSkillSet.isExplose;  // the played set decides this for every kind
        const Vec3 feet = Targets::StandingPoint(player->Position());
        const auto ball =
            launch->Spawn<SoccerFeverItem>(_skillItem, feet, record, kind, at, Ref<SoccerFeverSkill>(this));
        if (ball) balls.push_back(ball);
        return static_cast<bool>(ball);
    }
    // Called for each enemy whom a ball has killed.
    void Killed(const ZombieHandle& enemy) {
        if (currentSkillSet.isRespawnWhenKillZombie) Kick(enemy);
    }

private:
    // The skill runs until the battle ends, without further hits.
    bool GoesOn() const override { return true; }
    // Logs an error if the game lacks the values of an ammunition.
    void LoadPrefabExtends() override { Charges::Check(/*level=*/1); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (kicking.IsRunning()) return;  // once the skill has started, a hit only renews its damage
        ShowPopupDamage();                // in spite of the name, shows the skill's name on the HUD
        Kick(hit.zombie);
        kicking = StartRoutine(KickAgainAndAgain());
    }
    // Kicks every ten seconds. If there is no enemy or no ball at that moment, tries again in each frame.
    Routine<> KickAgainAndAgain() {
        constexpr float AUTO_SPAWN_SKILL_TIME = 10;  // seconds
        for (;;) {
            co_await Seconds(AUTO_SPAWN_SKILL_TIME);
            for (;;) {
                const auto enemy = Targets::BossOrNearest(Targets::All(), player->Position());
                if (enemy && Kick(enemy)) break;
                co_await NextFrame();
            }
            ShowPopupDamage();
        }
    }

    TemplateRef _skillItem;
    RoutineHandle kicking;
    std::vector<Ref<SoccerFeverItem>> balls;
};
DESCRIBE(SoccerFeverSkill, _skillSets, _skillItem)

// ---- A ball

Routine<> SoccerFeverItem::Live() {
    constexpr float kGrows = 0.5f, kShrinks = 0.125f;  // seconds
    constexpr float kRadius = 0.18f;                   // metres
    touched.clear();
    bursts = false;
    _accelerationMul = 1;
    // The ball starts above the ground, and by the same distance aside along both axes of the world.
    SetPosition(Position() + Vec3::One() * (kRadius * set.sizeMul));
    Rb->SetVelocity({});
    ball->SetLocalScale({});
    Tween::Scale(*ball, Vec3::One() * set.sizeMul, kGrows).Ease(Ease::OutBack);
    co_await Seconds(kGrows);
    state = State::Waits;
    while (!isKicked || !ChooseTarget()) {
        isKicked = false;  // a kick without an enemy doesn't count; the ball waits for the next one
        co_await NextFrame();
    }
    state = State::Runs;
    last = Position();
    skill->Kick({});  // lays the next ball ready
    for (const float end = Time::Now() + set.lifeTime; Time::Now() < end && !bursts && ChooseTarget();)
        co_await NextFrame();
    state = State::Ends;
    if (set.isExplose) {
        constexpr float kEffectReach = 4;  // metres, at size 1
        Effect::Play(explosePrefab, Position())
            ->SetTint(Charges::ColourOf(charge))
            .SetSize(set.exploseRange / kEffectReach);
        shakeCameraData.Play(launch->Gun());
        for (const auto& enemy : Targets::InDisc(Position(), set.exploseRange)) Strike(*enemy);
    }
    Tween::Scale(*ball, {}, kShrinks);
    co_await Seconds(kShrinks);
}

// Keeps the target until the ball has met him. Then chooses a boss, or else the enemy who is nearest to the
// player, but nobody twice. False if nobody is left.
bool SoccerFeverItem::ChooseTarget() {
    if (target.IsAlive() && !touched.contains(target)) return true;
    Targets::Zombies others = Targets::All();
    std::erase_if(others, [&](const auto& enemy) { return touched.contains(enemy); });
    target = Targets::BossOrNearest(others, launch->player->Position());
    return static_cast<bool>(target);
}

void SoccerFeverItem::OnFrame() {
    if (state != State::Runs) return;
    if (target.IsAlive()) moveDir = (Targets::AimPoint(*target, ZombiePart::Head) - Position()).Normalized();
    if (moveDir.Length() > 0) ball->SetTurn(Rotation::Look(moveDir));
    const Vec3 from = last;
    last = Position();
    for (const auto& enemy : Targets::OnLine(from, Position(), reach * set.sizeMul)) {
        const bool isFirstTouch = touched.insert(enemy).second;
        if (isFirstTouch) Touch(*enemy);
    }
}

// Pulls the ball towards its target, and harder and harder while it runs.
void SoccerFeverItem::OnPhysicsStep() {
    constexpr float kGrowth = 0.5f;   // by which the factor grows each second
    constexpr float kMostFactor = 2;  // twice the force of the beginning
    if (state != State::Runs || !target.IsAlive()) return;
    _accelerationMul = std::min(kMostFactor, _accelerationMul + kGrowth * Time::Delta());
    Rb->ApplyForce(moveDir * (ForceStrenght * _accelerationMul), ForceMode::Acceleration);
}

// Strikes an enemy. The ball bounces off him in a random direction, and sometimes explodes there.
void SoccerFeverItem::Touch(ZombieBase& enemy) {
    constexpr int kMostEnemies = 10;
    constexpr int kExplodes = 20;                    // per cent
    if (std::ssize(touched) > kMostEnemies) return;  // the ball rolls on, but strikes nobody on its way
    const auto randomForce = [&] {
        return Random::Range(-2.0f, 2.0f) * ForceStrenght * RandomHitDirStrenght;
    };
    Rb->ApplyForce(ball->Right() * randomForce() + ball->Forward() * randomForce(), ForceMode::Acceleration);
    Strike(enemy);
    if (!bursts) bursts = set.isExplose && Random::Range(0, 100) < kExplodes;
}

void SoccerFeverItem::Strike(ZombieBase& enemy) const {
    Effect::Play(impactPrefab, Targets::AimPoint(enemy))->SetTint(Charges::ColourOf(charge));
    Charges::Put(ammunition, enemy);
    Hit(enemy, set.damageMultiplier);
    if (enemy.isDead()) skill->Killed(&enemy);
}

}  // namespace Orvale
