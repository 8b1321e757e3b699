// A bubble of beer flies from the muzzle. Whom it meets is drunk, and it splits into two small ones that
// drift to a stop, look for somebody, and go for him.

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

class BubbleSplit : public SkillItem {
    DESCRIBED(SkillItem)
protected:
    Routine<> Live() override {
        constexpr float kStops = -1.5f, kLooks = 1, kAims = 0.25f;
        const Vec3 ahead = Position() + Object().Forward() * Speed * TimeExist;
        co_await Fly(ahead, {.speed = Speed / 2, .gains = kStops, .most = TimeSplitDestroy});
        for (float waited = 0; waited < TimeExist; waited += kLooks) {
            if (const ZombieHandle next = ListExtensions::RandomElement(Targets::Visible(*launch->player));
                next.IsAlive()) {
                LastPlace feet(next);
                ZombieHandle met;
                for (; waited < TimeExist && !met; waited += kAims)  // he walks on
                    met = co_await Fly(feet.Get() + Vec3::Up(),
                                       {.speed = SplitMoveSpeed, .meets = touches, .most = kAims});
                if (met) Soak(*met, 0.5f);
                break;
            }
            co_await Seconds(kLooks);
        }
        Effect::Play(burst, Position());
    }

    void Soak(ZombieBase& enemy, float factor) {
        Hit(enemy, factor);
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = 3, .strength = 0.5, .look = "Drunk"});
        launch->player->ShowSkillPopup(launch->kind);
    }

    float Speed = 20, SplitMoveSpeed = 4, TimeSplitDestroy = 2, TimeExist = 4, touches = 0.25f;
    TemplateRef burst;
};
DESCRIBE(BubbleSplit, Speed, SplitMoveSpeed, TimeSplitDestroy, TimeExist, touches, burst)

class BubbleBullet : public BubbleSplit {
    DESCRIBED(BubbleSplit)
    Routine<> Live() override {
        constexpr float kGrows = 0.2f;
        Object().SetLocalScale({});  // or it would hide the street
        Tween::Scale(Object(), Vec3::One(), kGrows);
        const float far = Speed * (TimeExist + Random::Range(-1.0f, 1.0f));
        const auto wall = Physics::Raycast(Position(), Object().Forward(), far, DDefine::WallLayerMask);
        const Vec3 end = Position() + Object().Forward() * (wall ? wall->distance : far);
        const ZombieHandle met = co_await Fly(end, {.speed = Speed, .meets = touches});
        if (met) {
            Split();
            Soak(*met, 1);
        } else {
            co_await Seconds(TimeDestroyAfterCollision);
        }
        Effect::Play(burst, Position());
    }

    void Split() {
        for (const float side : {-1.0f, 1.0f}) {
            const float angle = side * Random::Range(30.0f, 45.0f);
            launch->Spawn<BubbleSplit>(small, {Position(), Turn() * Rotation::Euler(0, angle, 0)});
        }
    }

    float TimeDestroyAfterCollision = 1.5f;
    TemplateRef small;
};
DESCRIBE(BubbleBullet, TimeDestroyAfterCollision, small)

}  // namespace Orvale
