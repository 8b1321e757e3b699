#include "skills/frame/homing_bullet.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/vanish.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(HomingBullet, speed, grows, impact)

Routine<> HomingBullet::Live() {
    constexpr float kArrives = 0.25f;  // metres
    constexpr float kCannotMiss = 1;   // metres: nearer than that it would circle around who walks
    constexpr float kMostTurns = 20;   // so many times the way that is left to turn, in a second
    const Vec3 size = Object().LocalScale();
    Object().SetLocalScale({});
    Tween::Scale(Object(), size, grows).Ease(Ease::OutBack);
    co_await Seconds(grows);
    for (float turns = 3; target.IsAlive(); co_await NextFrame()) {
        const Vec3 goal = ZombieUtils::GetTranformOnZombie(*target)->Position();
        const float left = Distance(Position(), goal), step = speed * Time::Delta();
        if (left < std::max(step, kArrives)) {
            Effect::Play(impact, goal);
            Strike(*target);
            break;
        }
        const float turn = left < kCannotMiss ? 1 : Clamp01(turns * Time::Delta());
        SetTurn(Slerp(Turn(), Rotation::Look(goal - Position()), turn));
        SetPosition(Position() + Object().Forward() * step);
        turns += Clamp01(2 * Time::Delta()) * (kMostTurns - turns);
    }
    co_await Vanish(Object());
}

}  // namespace Orvale
