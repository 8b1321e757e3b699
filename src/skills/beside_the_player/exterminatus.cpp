// A dart that floats beside the player's gun. Set off, it goes through up to five enemies in his view, who
// then hardly move; back at its place it strikes them all. The premium one also burns and stuns whom it
// touches.

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "engine/scene/tree_tools.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class Exterminatus : public SkillItem {
    DESCRIBED(SkillItem)
    struct Touch {
        ZombieHandle enemy;
        Vec3 place, way;
    };

    Routine<> Live() override {
        const auto root = FindNearestBelow(launch->player->Object(), "ExterminatusRoot");
        home = root ? *root : launch->player->Object();
        speed = {};
        homeBefore = home->Position();
        trail->SetActive(false);
        co_await Until([] { return false; });
    }

    // A flight that is cut short lets go of those whom it has touched.
    void Launched() override {
        constexpr float kView = 30;
        Holds::EndAllOf(*this);
        touched.clear();
        nearby = ZombiePoolManager::Instance()->FindZombiesNearPlayerByAngle(
            kView, &launch->player->mainCamera->Object());
        std::erase_if(nearby, [](const auto& enemy) { return !Targets::IsAffectable(enemy.Get()); });
        if (std::ssize(nearby) > MaxTargetZombie) nearby.resize(MaxTargetZombie);
        flight.Stop();
        if (!nearby.empty()) flight = StartRoutine(FlyThroughAll());
    }

    Routine<> FlyThroughAll() {
        constexpr float kIsHome = 0.1f;
        trail->SetActive(true);
        const ZombieHandle& hit = launch->target;  // the shot itself may have killed him
        for (target = hit.IsAlive() ? hit : Next(); target.IsAlive(); target = Next()) {
            while (target.IsAlive() && Distance(Position(), target->HeadPosition()) > reach)
                co_await NextFrame();
            if (target.IsAlive()) Meet(*target);
        }
        target = {};
        trail->SetActive(false);
        for (float rest = 0; rest < DelayDoDmg; co_await NextFrame())
            if (Distance(Position(), home->Position()) < kIsHome) rest += Time::Delta();
        Holds::EndAllOf(*this);
        for (const Touch& touch : std::exchange(touched, {}))
            if (touch.enemy.IsAlive()) {
                Hit(*touch.enemy, Factor(),
                    {.from = touch.enemy->Position() - touch.way, .kind = DamageType::Exterminatus});
                Effect::Play(ArrowExplosePrefab, touch.place, Rotation::Look(touch.way));
            }
    }

    ZombieHandle Next() const {
        for (auto enemy = nearby.rbegin(); enemy != nearby.rend(); ++enemy)
            if (ZombieHandle(*enemy).IsAlive() && std::ranges::none_of(touched, [&](const Touch& touch) {
                    return touch.enemy.Get() == enemy->Get();
                }))
                return *enemy;
        return {};
    }

    void Meet(ZombieBase& enemy) {
        constexpr float kKick = 8, kAlmostStill = 0.01f;
        const GunSkills& gun = launch->skin;
        touched.push_back({&enemy, Position(), Object().Forward()});
        if (!IsOneOf(enemy.GetZombieType(), {ZombieModel::Toad, ZombieModel::Dog}))
            Hold(enemy, {.kind = Hold::Slow, .strength = kAlmostStill, .look = "Pierced"});
        if (isPremium) {
            Hold(enemy, {.kind = Hold::Stun});
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = gun.exterminatusPremiumFireDuration,
                                 .strength = launch->Gun().damage * gun.exterminatusPremiumFireRate});
        }
        speed += Vec3(Random::Range(-kKick, kKick), 0, Random::Range(-kKick, kKick));
        Effect::Play(blood, Position(), Turn());
    }

    double Rate() const {
        const GunSkills& gun = launch->skin;
        return isPremium ? gun.exterminatusPremiumDmgRate : gun.exterminatusDmgRate;
    }
    float Factor() const { return static_cast<float>(Rate()); }

    // A weight on a spring, whose other end is the target's head or its place beside the gun. Its drag is
    // that with which it comes to rest soonest.
    void OnFrame() override {
        if (!IsOut() || !home || Time::Delta() <= 0) return;
        const Vec3 homeSpeed = (home->Position() - homeBefore) / Time::Delta();
        homeBefore = home->Position();
        const Vec3 goal = target.IsAlive() ? target->HeadPosition() : home->Position(),
                   goalSpeed = target.IsAlive() ? Vec3() : homeSpeed;
        constexpr int kSteps = 4;
        const float step = Time::Delta() / kSteps;
        Vec3 place = Position() + goalSpeed * Time::Delta();
        Vec3 own = speed;  // as the goal sees it
        for (int i = 0; i < kSteps; ++i) {
            own += ((goal - place) * (ForceStrenght * ForceStrenght) - own * (2 * ForceStrenght)) * step;
            place += own * step;
        }
        speed = own;
        SetPosition(place);
        const Vec3 ahead = target.IsAlive() ? goal - place : home->Forward();
        SetTurn(Slerp(Turn(), Rotation::Look(ahead), Clamp01(RotateSpeed * Time::Delta())));
    }

    Ref<SceneObject> trail, home;
    TemplateRef blood, ArrowExplosePrefab;
    bool isPremium = false;
    int MaxTargetZombie = 5;
    float ForceStrenght = 7, RotateSpeed = 12, DelayDoDmg = 1, reach = 0.8f;
    Vec3 speed, homeBefore;
    ZombieHandle target;
    Targets::Zombies nearby;  // in his view when it was set off
    std::vector<Touch> touched;
    RoutineHandle flight;
};
DESCRIBE(Exterminatus, trail, blood, ArrowExplosePrefab, isPremium, MaxTargetZombie, ForceStrenght,
         RotateSpeed, DelayDoDmg, reach)

}  // namespace Orvale
