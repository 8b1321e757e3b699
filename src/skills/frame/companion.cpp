#include "skills/frame/companion.h"

#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Companion, speed, reach, strikes, rest, lives, leap, stays, OnStrike)

// In each round, the companion chooses an enemy, goes to him, strikes and rests.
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
        if (enemy.IsAlive())
            Strike(*enemy);
        else
            StrikeNobody();
        if (!stays) enemy = {};
        co_await Seconds(rest);
    }
    co_await AfterLastBlow();
}

Routine<> Companion::Swing(const char* state) {
    isStriking = static_cast<bool>(Get<Animator>());  // without an animator, nothing would call OnStrike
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
        const Vec3 ahead = (goal.Get() - Position()).Flat();
        if (ahead.Length() > 0) SetTurn(Rotation::Look(ahead));
        SetPosition(MoveTowards(Position(), goal.Get(), speed * Time::Delta()));
        co_await NextFrame();
    }
}

// While there is no enemy, the companion comes down to the ground if it was in the air.
void Companion::WaitOnGround() {
    Animate("Idle");
    SetPosition(MoveTowards(Position(), Targets::StandingPoint(Position()), speed * Time::Delta()));
}

Routine<> Companion::AfterLastBlow() {
    constexpr float kClip = 1;  // seconds
    Animate("Leave");
    co_await Seconds(kClip);
}

// A state that is already playing goes on. Only a blow begins anew each time.
void Companion::Animate(const char* state) {
    constexpr float kFade = 0.1f;  // seconds
    const auto animator = Get<Animator>();
    if (!animator) return;
    const bool isPlaying = pose == state;
    pose = state;
    if (!isPlaying || isStriking) animator->CrossFade(pose, kFade);
}

}  // namespace Orvale
