// Older skills that go over the field in rows, in fire, in a storm or as a shadow.

#include <algorithm>
#include <cmath>
#include <set>

#include "core/is_one_of.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/figure.h"
#include "game/helpers/d_define.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/blood_seeker/blood_particle.h"
#include "skills/bursts/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// Five lines of mines that burst away from the player, row by row.
class NavalMine : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float ExplosionStep = 1.5f, ExplosionRadius = 0.5f, kSky = 100;
    static constexpr int ExplosionCount = 6;

    Routine<> Live() override {
        const Vec3 forward = (launch->place - launch->player->Position()).Flat().Normalized();
        const Vec3 start = launch->place - forward * (ExplosionStep * ExplosionCount / 2);
        for (int row = 1; row <= ExplosionCount; ++row) {
            co_await Seconds(0.2f);
            for (const float angle : {-30.0f, -15.0f, 0.0f, 15.0f, 30.0f}) {
                const Vec3 way = Rotation::Euler(0, angle, 0) * forward;
                const Vec3 point = start + way * (ExplosionStep * static_cast<float>(row));
                Effect::Play(blast, point);
                for (const auto& enemy : Targets::InColumn(point, ExplosionRadius, kSky)) {
                    launch->Hold(*enemy, {.seconds = 2});
                    Hit(*enemy, 1, {.from = point - way, .part = ZombiePart::BodyBelow});
                }
            }
        }
        co_await Seconds(0.2f);
    }
    TemplateRef blast;
};
DESCRIBE(NavalMine, blast)

// Burns an enemy and his neighbour. Who dies of it passes it on, twice as hot.
class HeatWave : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr int maxZobmie = 8, kGenerations = 3;
    struct Burning {
        HeldZombie enemy;
        LastPlace place;
        int generation = 1;
        float until = 0, nextTick = 0;
    };

    Routine<> Live() override {
        burning.clear();
        count = 0;
        Leap(launch->place, 1);
        while (!burning.empty()) {
            std::vector<Burning> over;
            for (Burning& one : burning) {
                one.place.Get();
                if (one.enemy.IsAlive() && Time::Now() >= one.nextTick) {
                    one.nextTick = Time::Now() + 1;
                    Hit(*one.enemy, std::exp2(static_cast<float>(one.generation)));
                }
                if (!one.enemy.IsAlive() || Time::Now() > one.until) over.push_back(one);
            }
            std::erase_if(burning,
                          [](const Burning& one) { return !one.enemy.IsAlive() || Time::Now() > one.until; });
            for (Burning& one : over) {
                Cool(one);
                if (!one.enemy.IsAlive() && one.generation < kGenerations)
                    Leap(one.place.Get(), one.generation + 1);
            }
            co_await NextFrame();
        }
    }
    // To the two nearest who don't burn yet.
    void Leap(Vec3 from, int generation) {
        Targets::Zombies near = Targets::All();
        std::erase_if(near, [&](const Ref<ZombieBase>& enemy) {
            return std::ranges::any_of(burning,
                                       [&](const Burning& one) { return one.enemy.Get() == enemy.Get(); });
        });
        std::ranges::sort(near, {}, [&](const auto& enemy) { return Distance(enemy->Position(), from); });
        for (std::size_t i = 0; i < std::min<std::size_t>(near.size(), 2) && count < maxZobmie;
             ++i, ++count) {
            burning.push_back({near[i], LastPlace(near[i]), generation, Time::Now() + 5, Time::Now()});
            if (const auto figure = near[i]->Get<Figure>()) figure->Begin("Burning");
            if (generation > 1) StartRoutine(SendSpark(from + Vec3::Up(), LastPlace(near[i])));
        }
    }
    Routine<> SendSpark(Vec3 from, LastPlace to) const {
        constexpr float kFlies = 0.33f;
        Effect::Play(splash, from);
        const Ref<Effect> spark = Effect::Play(link, from);
        for (float age = 0; age < kFlies; age += Time::Delta()) {
            co_await NextFrame();
            spark->SetPosition(Lerp(from, to.Get() + Vec3::Up(), Clamp01(age / kFlies)));
        }
    }
    static void Cool(const Burning& one) {
        if (const auto figure = one.enemy ? one.enemy->Get<Figure>() : nullptr) figure->End("Burning");
    }
    void OnEnd() override { std::ranges::for_each(burning, Cool); }

    std::vector<Burning> burning;
    int count = 0;
    TemplateRef link, splash;
};
DESCRIBE(HeatWave, link, splash)

// Strikes at its foot again and again, draws in the living, and whirls the dead up and away.
class TornadoStrike : public SkillItem {
    DESCRIBED(SkillItem)
    struct ZombieInfo {
        HeldZombie body;
        Vec3 center;
        float dist = 0;
    };

    Routine<> Live() override {
        const GunSkills& gun = launch->skin;
        deadZombies.clear();
        caught.clear();
        const auto ceiling =
            Physics::Raycast(Position() + Vec3::Up() * 0.1f, Vec3::Up(), 8, DDefine::WallLayerMask);
        throwingAwayHeight = ceiling ? ceiling->point.y - 0.7f : Position().y + 8;
        Catch(3);
        Strike(gun.tornadoStrikeDmgRate);
        float next = gun.tornadoStrikeDmgOverTimeInterval;
        for (float age = 0; age < gun.tornadoStrikeDuration; age += Time::Delta()) {
            if (age >= next) {
                next += gun.tornadoStrikeDmgOverTimeInterval;
                Strike(gun.tornadoStrikeDmgOverTimeRate);
            }
            Carry();
            Pull();
            co_await NextFrame();
        }
    }
    void Catch(float reach) {
        for (const auto& enemy : Targets::InDisc(Position(), reach)) caught.insert(enemy);
    }
    void Strike(float factor) { Hit(Targets::InDisc(Position(), 2.2f), factor, {.push = 0}); }
    void Carry() {
        Catch(2.5f);
        std::erase_if(caught, [&](const HeldZombie& enemy) {
            if (!enemy || !enemy->isDead()) return !enemy;
            if (!enemy->IsBoss()) {
                enemy->RemoveRagdoll(true);
                enemy->ActiveShadow(false);
                const Vec3 place = enemy->Position();
                deadZombies.push_back(
                    {enemy, {Position().x, place.y, Position().z}, Distance(place, Position())});
            }
            return true;
        });
        std::erase_if(deadZombies, [&](ZombieInfo& dead) { return !dead.body || !Whirl(dead); });
    }
    // False once it has flung him.
    bool Whirl(ZombieInfo& dead) {
        const Vec3 out = (dead.body->Position() - dead.center).Flat().Normalized();
        const Vec3 tangent = Cross(Vec3::Up(), out);
        if (dead.dist < 1.8f) dead.dist += 0.5f * Time::Delta();
        dead.center += Vec3::Up() * (3 * Time::Delta());
        if (dead.center.y >= throwingAwayHeight) return Fling(dead, (tangent - Vec3::Up()) * 0.5f);
        const Vec3 goal = dead.center + Rotation::Euler(0, 360 * Time::Delta(), 0) * out * dead.dist;
        const Vec3 from = dead.body->Position() + Vec3::Up() * 0.1f;
        if (const auto wall = Physics::Raycast(from, goal - from, 0.2f, DDefine::WallLayerMask))
            return Fling(dead, wall->normal);
        dead.body->SetPosition(goal);
        return true;
    }
    static bool Fling(const ZombieInfo& dead, Vec3 way) {
        dead.body->MakeRagdoll(way * 10000, dead.body->Position());
        return false;
    }
    void Pull() const { Holds::DrawIn(Targets::InDisc(Position(), 10), Position(), 5, 1.2f); }
    void OnEnd() override {
        for (const ZombieInfo& dead : deadZombies)
            if (dead.body)
                Fling(dead, Cross(Vec3::Up(), (dead.body->Position() - dead.center).Flat().Normalized()));
    }

    std::set<HeldZombie> caught;
    std::vector<ZombieInfo> deadZombies;
    float throwingAwayHeight = 0;
};
DESCRIBE(TornadoStrike)

// Rises behind an enemy, binds all, and strikes all four times, each time that its clip says so.
class SummonShadow : public SkillItem {
    DESCRIBED(SkillItem)
    void AttackDone() { ++due; }

    Routine<> Live() override {
        due = 0;
        isSucked = false;
        figure->SetActive(true);
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        for (float height = -2; height < 0; height += 5 * Time::Delta()) {
            figure->SetLocalPosition({0, height, 0});
            co_await NextFrame();
        }
        co_await Seconds(0.6f);
        std::vector<HeldZombie> bound;
        for (const auto& enemy : Targets::All()) {
            bound.push_back(enemy);
            Hold(*enemy, {});
        }
        DamageType type;
        for (int attack = 1; attack <= 4; ++attack) {
            co_await Until([this] { return due > 0; });
            --due;
            isSucked = true;
            Get<Animator>()->CrossFade("AttackMelee" + std::to_string(attack + 1), 0.25f);
            const bool isLast = attack == 4;
            Effect::Play(isLast ? explosionEffect : attackEffect, Position());
            launch->player->CameraGrenadesExplose();
            launch->damage = launch->Gun().GetDamage(type) * (isLast ? 10 : launch->skin.summonShadowDmgRate);
            for (const HeldZombie& enemy : bound)
                if (enemy.IsAlive()) Hit(*enemy);
        }
        co_await Seconds(2);
    }
    // From its first blow on, but not through a wall.
    void OnFrame() override {
        if (!isSucked) return;
        for (const auto& enemy : Targets::InDisc(Position(), 30)) {
            const Vec3 way = (Position() - enemy->Position()).Flat();
            if (way.SquaredLength() > 1.5f && Targets::CanHold(*enemy) && Holds::Has(*enemy, Hold::Stun) &&
                !Physics::Raycast(enemy->Position() + Vec3::Up() * 0.5f, way, 0.3f, DDefine::WallLayerMask))
                Holds::Drag(*enemy, way.Normalized() * Time::Delta());
        }
    }
    int due = 0;
    bool isSucked = false;
    Ref<SceneObject> figure;
    TemplateRef attackEffect, explosionEffect;
};
DESCRIBE(SummonShadow, figure, attackEffect, explosionEffect, AttackDone)

// The mark of a Blood Seeker hangs before its enemy, on the player's side, with a ring at his feet. Burst, it
// strikes; who dies of that gives the player some blood.
class BloodSeeker : public SkillMark {
    DESCRIBED(SkillMark)
    struct Place {
        float ahead, above, size;
    };
    static Place PlaceOn(ZombieModel model) {
        using enum ZombieModel;
        if (IsOneOf(model, {ParasiteNew, Spider, Beetle, Gecko, Shark})) return {0, 0, 1};
        if (IsOneOf(model, {Hedgehog, Dog, Snail})) return {0.9f, 0.4f, 1};
        if (IsOneOf(model, {Desmodus, Boomer, Toad})) return {0.7f, 0.25f, 1};
        return model == Brute ? Place{1, -0.25f, 2} : Place{0.7f, -0.25f, 1};
    }
    void OnLateFrame() override {
        ZombieBase* const enemy = Enemy().Get();
        if (!enemy) return;
        const Place place = PlaceOn(enemy->GetZombieType());
        const Vec3 size = enemy->Object().LocalScale();
        const Vec3 way = (launch->player->Position() - enemy->Position()).Flat().Normalized();
        SetPosition(Targets::AimPoint(*enemy) + (way * place.ahead + Vec3::Up() * place.above) * size.z);
        SetTurn(Rotation::Look(way));
        Object().SetLocalScale(size * place.size);
        ring->SetPosition(enemy->Position() + Vec3::Up() * 0.05f);
    }
    void OnBurst(Vec3 place, ZombieBase* enemy) override {
        if (!enemy) return;
        Effect::Play(fxBloodSeekerExplosion, Targets::AimPoint(*enemy))->SetSize(2.5f);
        Hit(*enemy, 1);
        if (!enemy->isDead()) return;
        const auto drop = fxBloodTrail->Clone(place + Vec3::Up());
        drop->Get<BloodParticle>()->Init(*launch->player, BloodParticle::Direction{Random::Range(0, 3)},
                                         launch->player->maxHP() * launch->skin.bloodSeekerZombieDieHealRate);
    }
    TemplateRef fxBloodSeekerExplosion, fxBloodTrail;
    Ref<SceneObject> ring;
};
DESCRIBE(BloodSeeker, fxBloodSeekerExplosion, fxBloodTrail, ring)

}  // namespace Orvale
