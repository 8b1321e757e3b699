#include "skills/frame/companion.h"

#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Companion, speed, reach, strikes, rest, lives, leap, stays, OnStrike)

Routine<> Companion::Live() {
    pose.clear();
    const float end = lives > 0 ? Time::Now() + lives : kInfinity;
    for (struck = 0; struck < strikes && Time::Now() < end;) {
        if (!enemy.IsAlive()) enemy = Choose();
        if (!enemy) {
            WaitOnGround();
            co_await NextFrame();
            continue;
        }
        if (Distance(Position(), enemy->Position()) > reach) co_await Approach();
        co_await Swing(NextBlow());
        ++struck;
        enemy.IsAlive() ? Strike(*enemy) : StrikeNobody();
        if (!stays) enemy = {};
        co_await Seconds(rest);
    }
    co_await AfterLastBlow();
}

Routine<> Companion::Swing(const char* state) {
    isStriking = static_cast<bool>(Get<Animator>());
    Animate(state);
    co_await Until([this] { return !isStriking; });
}

Routine<> Companion::Approach() {
    Animate(leap > 0 ? "Leap" : "Run");
    if (leap > 0) {
        co_await Fly(enemy, {.speed = speed, .height = leap * Distance(Position(), enemy->Position())});
        SetTurn(Rotation::Look(Object().Forward().Flat()));
        co_return;
    }
    LastPlace goal(enemy);
    while (Distance(Position(), goal.Get()) > reach) {
        const Vec3 way = (goal.Get() - Position()).Flat();
        if (way.Length() > 0) SetTurn(Rotation::Look(way));
        SetPosition(MoveTowards(Position(), goal.Get(), speed * Time::Delta()));
        co_await NextFrame();
    }
}

void Companion::WaitOnGround() {
    Animate("Idle");
    SetPosition(MoveTowards(Position(), Targets::StandingPoint(Position()), speed * Time::Delta()));
}

Routine<> Companion::AfterLastBlow() {
    Animate("Leave");
    co_await Seconds(1);
}

void Companion::Animate(const char* state) {
    constexpr float kFade = 0.1f;  // seconds
    const auto animator = Get<Animator>();
    if (!animator || (std::exchange(pose, state) == state && !isStriking)) return;
    animator->CrossFade(pose, kFade);
}

}  // namespace Orvale
