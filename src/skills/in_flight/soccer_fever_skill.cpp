// From the first trigger on a ball lies ready at the player's feet. It is kicked off every ten seconds and at
// each kill, runs from one enemy to the next, a boss first, and puts on each the ammunition whose colour it
// has.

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

struct SoccerFeverSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1, lifeTime = 6, damageMultiplier = 5;
    bool isExplose = true;
    float exploseRange = 4;
    bool isRespawnWhenKillZombie = true;
};
DESCRIBE(SoccerFeverSkillSet, sizeMul, lifeTime, damageMultiplier, isExplose, exploseRange,
         isRespawnWhenKillZombie)

class SoccerFeverItem : public SkillItem {
    DESCRIBED(SkillItem)
public:
    enum class State { Grows, Waits, Runs, Ends };

    void Init(const SoccerFeverSkillSet& record, SpecialBulletType kind, const ZombieHandle& enemy,
              const Ref<SoccerFeverSkill>& kicker) {
        set = record, charge = kind, skill = kicker;
        target = enemy;
        isKicked = static_cast<bool>(enemy);
        state = State::Grows;
        ammunition = Charges::Load(kind, 1);
        Charges::Paint(Object(), kind);
    }
    State Now() const { return state; }
    void Kick() { isKicked = true; }

private:
    Routine<> Live() override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    bool ChooseTarget();
    void Touch(ZombieBase& enemy);
    void Strike(ZombieBase& enemy) const;

    SoccerFeverSkillSet set;
    SpecialBulletType charge = SpecialBulletType::None;
    std::vector<SpecialBullet> ammunition;
    Ref<SoccerFeverSkill> skill;
    ZombieHandle target;
    State state = State::Grows;
    bool isKicked = false, bursts = false;
    std::set<ZombieHandle> touched;
    Vec3 last, moveDir;
    float _accelerationMul = 1;

    // Of its template
    Ref<SceneObject> ball;
    Ref<RigidBody> Rb;
    float reach = 0.7f, ForceStrenght = 85, RandomHitDirStrenght = 4;
    TemplateRef impactPrefab, explosePrefab;
    ShakeCameraData shakeCameraData;
};
DESCRIBE(SoccerFeverItem, ball, Rb, reach, ForceStrenght, RandomHitDirStrenght, impactPrefab, explosePrefab,
         shakeCameraData)

class SoccerFeverSkill : public SkillFamily<DamageType::SoccerFever, SoccerFeverSkillSet> {
    DESCRIBED(BaseSkill)
public:
    // Sends off the ball that lies ready, else brings another one; not while the last one still grows.
    bool Kick(const ZombieHandle& at) {
        std::erase_if(balls, [](const auto& ball) { return !ball || !ball->IsOut(); });
        const auto ready = std::ranges::find(balls, SoccerFeverItem::State::Waits,
                                             [](const auto& ball) { return ball->Now(); });
        if (ready != balls.end()) return (*ready)->Kick(), true;
        if (!balls.empty() && balls.back()->Now() == SoccerFeverItem::State::Grows) return false;

        constexpr std::array kKinds{SpecialBulletType::Doom,     SpecialBulletType::Incendiary,
                                    SpecialBulletType::Cryo,     SpecialBulletType::Corrosive,
                                    SpecialBulletType::Electric, SpecialBulletType::All};
        const SpecialBulletType kind = kKinds[Random::Range(0, Tier() == 0 ? 5 : 6)];
        SoccerFeverSkillSet record = kind == SpecialBulletType::All ? _skillSets.back() : currentSkillSet;
        record.isExplose = currentSkillSet.isExplose;
        const Vec3 feet = Targets::GroundPoint(player->Position());
        const auto ball =
            launch->Spawn<SoccerFeverItem>(_skillItem, feet, record, kind, at, Ref<SoccerFeverSkill>(this));
        if (ball) balls.push_back(ball);
        return static_cast<bool>(ball);
    }
    void Killed(const ZombieHandle& enemy) {
        if (currentSkillSet.isRespawnWhenKillZombie) Kick(enemy);
    }

private:
    bool GoesOn() const override { return true; }
    void LoadPrefabExtends() override { Charges::Check(1); }
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (kicking.IsRunning()) return;
        ShowPopupDamage();
        Kick(hit.zombie);
        kicking = StartRoutine(KickAgainAndAgain());
    }
    Routine<> KickAgainAndAgain() {
        constexpr float AUTO_SPAWN_SKILL_TIME = 10;
        for (;;) {
            co_await Seconds(AUTO_SPAWN_SKILL_TIME);
            for (;; co_await NextFrame())
                if (const auto enemy = Targets::BossOrNearest(Targets::All(), player->Position());
                    enemy && Kick(enemy))
                    break;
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
    constexpr float kGrows = 0.5f, kShrinks = 0.125f, kRadius = 0.18f;
    touched.clear();
    bursts = false;
    _accelerationMul = 1;
    SetPosition(Position() + Vec3::One() * (kRadius * set.sizeMul));
    Rb->SetVelocity({});
    ball->SetLocalScale({});
    Tween::Scale(*ball, Vec3::One() * set.sizeMul, kGrows).Ease(Ease::OutBack);
    co_await Seconds(kGrows);
    for (state = State::Waits; !isKicked || !ChooseTarget(); co_await NextFrame()) isKicked = false;
    state = State::Runs;
    last = Position();
    skill->Kick({});  // the next one
    for (const float end = Time::Now() + set.lifeTime; Time::Now() < end && !bursts && ChooseTarget();)
        co_await NextFrame();
    state = State::Ends;
    if (set.isExplose) {
        Effect::Play(explosePrefab, Position())
            ->SetTint(Charges::ColourOf(charge))
            .SetSize(set.exploseRange / 4);
        shakeCameraData.Play(launch->Gun());
        for (const auto& enemy : Targets::InDisc(Position(), set.exploseRange)) Strike(*enemy);
    }
    Tween::Scale(*ball, {}, kShrinks);
    co_await Seconds(kShrinks);
}

// A boss, else the nearest to the player; nobody twice.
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
    for (const auto& enemy :
         Targets::OnLine(std::exchange(last, Position()), Position(), reach * set.sizeMul))
        if (touched.insert(enemy).second) Touch(*enemy);
}

void SoccerFeverItem::OnPhysicsStep() {
    constexpr float kGains = 0.5f, kMost = 2;
    if (state != State::Runs || !target.IsAlive()) return;
    _accelerationMul = std::min(kMost, _accelerationMul + kGains * Time::Delta());
    Rb->ApplyForce(moveDir * (ForceStrenght * _accelerationMul), ForceMode::Acceleration);
}

void SoccerFeverItem::Touch(ZombieBase& enemy) {
    constexpr int kMost = 10, kBursts = 20;  // enemies; per cent
    if (std::ssize(touched) > kMost) return;
    const auto aside = [&] { return Random::Range(-2.0f, 2.0f) * ForceStrenght * RandomHitDirStrenght; };
    Rb->ApplyForce(ball->Right() * aside() + ball->Forward() * aside(), ForceMode::Acceleration);
    Strike(enemy);
    bursts = bursts || (set.isExplose && Random::Range(0, 100) < kBursts);
}

void SoccerFeverItem::Strike(ZombieBase& enemy) const {
    Effect::Play(impactPrefab, Targets::AimPoint(enemy))->SetTint(Charges::ColourOf(charge));
    Charges::Put(ammunition, enemy);
    Hit(enemy, set.damageMultiplier);
    if (enemy.isDead()) skill->Killed(&enemy);
}

}  // namespace Orvale
