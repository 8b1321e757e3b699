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
    // Nearer than this many metres, the bullet turns at once. Else it could circle around a walking enemy.
    constexpr float kCannotMiss = 1;
    // Degrees a second that the bullet turns, for each degree that is left to turn. The pace rises from the
    // first value to the last one within about two seconds. With a larger kTurnGains, it would rise sooner.
    constexpr float kFirstTurnPace = 3, kLastTurnPace = 20, kTurnGains = 2;
    const Vec3 size = Object().LocalScale();
    Object().SetLocalScale({});
    Tween::Scale(Object(), size, grows).Ease(Ease::OutBack);
    co_await Seconds(grows);
    for (float turnPace = kFirstTurnPace; target.IsAlive(); co_await NextFrame()) {
        const Vec3 goal = ZombieUtils::GetTranformOnZombie(*target)->Position();
        const float distance = Distance(Position(), goal);
        const float step = speed * Time::Delta();
        if (distance < std::max(step, kArrives)) {
            Effect::Play(impact, goal);
            Strike(*target);
            break;
        }
        const float turn = distance < kCannotMiss ? 1 : Clamp01(turnPace * Time::Delta());
        SetTurn(Slerp(Turn(), Rotation::Look(goal - Position()), turn));
        SetPosition(Position() + Object().Forward() * step);
        turnPace += Clamp01(kTurnGains * Time::Delta()) * (kLastTurnPace - turnPace);
    }
    co_await Vanish(Object());
}

}  // namespace Orvale
