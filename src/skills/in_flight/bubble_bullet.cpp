// A bubble of beer flies straight ahead from the muzzle. The first enemy whom it touches takes damage and is
// slow for some seconds. There the bubble splits into two small ones. They stop, each chooses a random enemy,
// and flies to him.

#include "core/list_extensions.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// A small bubble. The class of the large bubble, BubbleBullet, derives from this class.
class BubbleSplit : public SkillItem {
    DESCRIBED(SkillItem)
protected:
    Routine<> Live() override {
        constexpr float kSlowsDown = -1.5f;    // see Flight::gains; a value below 0 makes the bubble slower
        constexpr float kBetweenSearches = 1;  // seconds
        constexpr float kBetweenAims = 0.25f;  // seconds; the enemy walks on, so the bubble aims at him anew
        constexpr float kDamage = 0.5f;        // in times the skill's damage
        // The bubble stops long before it gets there.
        const Vec3 ahead = Position() + Object().Forward() * Speed * TimeExist;
        co_await Fly(ahead, {.speed = Speed / 2, .gains = kSlowsDown, .maxSeconds = TimeSplitDestroy});
        for (float waited = 0; waited < TimeExist; waited += kBetweenSearches) {
            const ZombieHandle next = ListExtensions::RandomElement(Targets::Visible(*launch->player));
            if (!next.IsAlive()) {
                co_await Seconds(kBetweenSearches);
                continue;
            }
            LastPlace feet(next);
            ZombieHandle met;
            for (; waited < TimeExist && !met; waited += kBetweenAims)
                met = co_await Fly(
                    feet.Get() + Vec3::Up(),
                    {.speed = SplitMoveSpeed, .touchRadius = touches, .maxSeconds = kBetweenAims});
            if (met) Soak(*met, kDamage);
            break;
        }
        Effect::Play(burst, Position());
    }

    // Hits an enemy and makes him drunk, which here only means slow.
    void Soak(ZombieBase& enemy, float factor) {
        Hit(enemy, factor);
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = 3, .strength = 0.5, .look = "Drunk"});
        launch->player->ShowSkillPopup(launch->kind);  // the skill's name on the HUD
    }

    float Speed = 20;            // metres a second of the large bubble; the small ones begin with half of it
    float SplitMoveSpeed = 4;    // metres a second of a small bubble on its way to an enemy
    float TimeSplitDestroy = 2;  // seconds after which a small bubble has stopped
    // Seconds that a small bubble then has to find and reach an enemy. The large bubble flies for at most
    // about the same time.
    float TimeExist = 4;
    float touches = 0.25f;  // metres; the radius of a bubble
    TemplateRef burst;
};
DESCRIBE(BubbleSplit, Speed, SplitMoveSpeed, TimeSplitDestroy, TimeExist, touches, burst)

// The large bubble.
class BubbleBullet : public BubbleSplit {
    DESCRIBED(BubbleSplit)
    Routine<> Live() override {
        constexpr float kGrows = 0.2f;  // seconds
        Object().SetLocalScale({});  // the bubble starts before the player's eyes and would hide the street
        Tween::Scale(Object(), Vec3::One(), kGrows);
        const float longestWay = Speed * (TimeExist + Random::Range(-1.0f, 1.0f));
        const auto wall =
            Physics::Raycast(Position(), Object().Forward(), longestWay, DDefine::WallLayerMask);
        const Vec3 end = Position() + Object().Forward() * (wall ? wall->distance : longestWay);
        const ZombieHandle met = co_await Fly(end, {.speed = Speed, .touchRadius = touches});
        if (met) {
            Split();
            Soak(*met, /*factor=*/1);
        } else {
            co_await Seconds(TimeDestroyAfterCollision);
        }
        Effect::Play(burst, Position());
    }

    // Sends out the small bubbles, one to the left and one to the right.
    void Split() {
        for (const float side : {-1.0f, 1.0f}) {
            const float angle = side * Random::Range(30.0f, 45.0f);
            launch->Spawn<BubbleSplit>(small, {Position(), Turn() * Rotation::Euler(0, angle, 0)});
        }
    }

    float TimeDestroyAfterCollision = 1.5f;  // seconds that the bubble stays at its end if it met nobody
    TemplateRef small;                       // a BubbleSplit
};
DESCRIBE(BubbleBullet, TimeDestroyAfterCollision, small)

}  // namespace Orvale
