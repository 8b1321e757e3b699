#include "skills/frame/companion.h"

#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Companion, speed, reach, strikes, rest, OnStrike)

Routine<> Companion::Live() {
    for (struck = 0; struck < strikes;) {
        if (!enemy.IsAlive()) enemy = launch->claims.Next(Seen(), Position());
        if (!enemy) {
            Animate("Idle");
            co_await NextFrame();
            continue;
        }
        Animate("Run");
        co_await Approach();
        isStriking = static_cast<bool>(Get<Animator>());
        Animate("Strike");
        co_await Until([this] { return !isStriking; });
        ++struck;
        if (enemy.IsAlive()) Strike(*enemy);
        enemy = {};
        co_await Seconds(rest);
    }
    co_await Leave();
}

Routine<> Companion::Approach() {
    LastPlace goal(enemy);
    while (Distance(Position(), goal.Get()) > reach) {
        const Vec3 way = (goal.Get() - Position()).Flat();
        if (way.Length() > 0) SetTurn(Rotation::Look(way));
        SetPosition(MoveTowards(Position(), goal.Get(), speed * Time::Delta()));
        co_await NextFrame();
    }
}

Routine<> Companion::Leave() {
    Animate("Leave");
    co_await Seconds(1);
}

void Companion::Animate(const std::string& trigger) const {
    if (const auto animator = Get<Animator>()) animator->SetTrigger(trigger);
}

}  // namespace Orvale
