// A dart that floats beside the player's gun for the whole battle. When a hit sets off the skill, the dart
// flies through up to five enemies in the player's view. These enemies then hardly move. When the dart is
// back at its place, it strikes them all at once. A second skill, ExterminatusPremium, has a premium dart,
// which also burns and stuns the enemies whom it flies through.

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
    // An enemy through whom the dart has flown, and the place and direction of the dart at that moment.
    struct Touch {
        ZombieHandle enemy;
        Vec3 place, direction;
    };

    Routine<> Live() override {
        const auto root = FindNearestBelow(launch->player->Object(), "ExterminatusRoot");
        home = root ? *root : launch->player->Object();
        speed = {};
        homeBefore = home->Position();
        trail->SetActive(false);
        co_await Until([] { return false; });  // the dart stays until the battle ends
    }

    // A further hit that sets off the skill ends the present flight. The enemies whom the dart has touched so
    // far go free, and are not struck.
    void Launched() override {
        constexpr float kView = 30;  // degrees from the middle of the player's view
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
        constexpr float kIsHome = 0.1f;  // metres
        trail->SetActive(true);
        const ZombieHandle& hit = launch->target;  // may be dead already, because of the shot
        for (target = hit.IsAlive() ? hit : Next(); target.IsAlive(); target = Next()) {
            while (target.IsAlive() && Distance(Position(), target->HeadPosition()) > reach)
                co_await NextFrame();
            if (target.IsAlive()) Meet(*target);
        }
        target = {};
        trail->SetActive(false);
        for (float secondsAtHome = 0; secondsAtHome < DelayDoDmg; co_await NextFrame())
            if (Distance(Position(), home->Position()) < kIsHome) secondsAtHome += Time::Delta();
        Holds::EndAllOf(*this);
        for (const Touch& touch : std::exchange(touched, {}))
            if (touch.enemy.IsAlive()) {
                // If the enemy dies, his body flies in the direction in which the dart went through him.
                Hit(*touch.enemy, Factor(),
                    {.from = touch.enemy->Position() - touch.direction, .kind = DamageType::Exterminatus});
                Effect::Play(ArrowExplosePrefab, touch.place, Rotation::Look(touch.direction));
            }
    }

    // The last enemy in `nearby` who lives and has not been touched yet, or nobody.
    ZombieHandle Next() const {
        for (auto enemy = nearby.rbegin(); enemy != nearby.rend(); ++enemy) {
            const bool isTouched = std::ranges::any_of(
                touched, [&](const Touch& touch) { return touch.enemy.Get() == enemy->Get(); });
            if (ZombieHandle(*enemy).IsAlive() && !isTouched) return *enemy;
        }
        return {};
    }

    void Meet(ZombieBase& enemy) {
        constexpr float kKick = 8;  // metres a second at most, by which a touch throws the dart off its way
        constexpr float kAlmostStill = 0.01f;  // times the enemy's speed
        const GunSkills& gun = launch->gunSkills;
        touched.push_back({&enemy, Position(), Object().Forward()});
        // Toads and dogs are not slowed down.
        if (!IsOneOf(enemy.GetZombieType(), {ZombieModel::Toad, ZombieModel::Dog}))
            Hold(enemy, {.kind = Hold::Slow, .strength = kAlmostStill, .look = "Pierced"});
        if (isPremium) {
            Hold(enemy, {.kind = Hold::Stun});
            // Unlike the other holds, the fire doesn't end when the dart lets its enemies go.
            launch->Hold(enemy, {.kind = Hold::Burn,
                                 .seconds = gun.exterminatusPremiumFireDuration,
                                 .strength = launch->Gun().damage * gun.exterminatusPremiumFireRate});
        }
        speed += Vec3(Random::Range(-kKick, kKick), 0, Random::Range(-kKick, kKick));
        Effect::Play(blood, Position(), Turn());
    }

    float Factor() const {  // times the damage of the hit that has set off the skill
        const GunSkills& gun = launch->gunSkills;
        return isPremium ? gun.exterminatusPremiumDmgRate : gun.exterminatusDmgRate;
    }

    // The dart moves like a weight on a spring. The other end of the spring is the target's head, or the
    // dart's place beside the gun. The drag is just strong enough that the dart comes to rest without
    // swinging. For a spring of the strength ForceStrenght * ForceStrenght, that is 2 * ForceStrenght.
    void OnFrame() override {
        if (!IsOut() || !home || Time::Delta() <= 0) return;
        const Vec3 homeSpeed = (home->Position() - homeBefore) / Time::Delta();
        homeBefore = home->Position();
        const Vec3 goal = target.IsAlive() ? target->HeadPosition() : home->Position();
        const Vec3 goalSpeed = target.IsAlive() ? Vec3() : homeSpeed;
        constexpr int kSteps = 4;  // several short steps in each frame, because one long step would overshoot
        const float step = Time::Delta() / kSteps;
        Vec3 place = Position() + goalSpeed * Time::Delta();  // the dart is carried along with its goal
        for (int i = 0; i < kSteps; ++i) {
            speed += ((goal - place) * (ForceStrenght * ForceStrenght) - speed * (2 * ForceStrenght)) * step;
            place += speed * step;
        }
        SetPosition(place);
        const Vec3 ahead = target.IsAlive() ? goal - place : home->Forward();
        SetTurn(Slerp(Turn(), Rotation::Look(ahead), Clamp01(RotateSpeed * Time::Delta())));
    }

    Ref<SceneObject> trail;
    Ref<SceneObject> home;  // the dart's place beside the gun
    TemplateRef blood, ArrowExplosePrefab;
    bool isPremium = false;  // whether this is the premium dart
    int MaxTargetZombie = 5;
    float ForceStrenght = 7;  // a larger value makes the dart fly faster
    float RotateSpeed = 12;   // a larger value makes the dart turn faster
    float DelayDoDmg = 1;     // seconds that the dart rests at its place before it strikes
    float reach = 0.8f;       // metres from an enemy's head at which the dart touches him
    Vec3 speed;               // metres a second, relative to the goal
    Vec3 homeBefore;          // where `home` was in the last frame
    ZombieHandle target;      // the enemy at whom the dart flies; empty on the way back
    Targets::Zombies nearby;  // the enemies in the player's view when the dart was launched
    std::vector<Touch> touched;
    RoutineHandle flight;
};
DESCRIBE(Exterminatus, trail, blood, ArrowExplosePrefab, isPremium, MaxTargetZombie, ForceStrenght,
         RotateSpeed, DelayDoDmg, reach)

}  // namespace Orvale
