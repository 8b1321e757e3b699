#include "skills/frame/burst.h"

#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "guns/gun_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Burst, appears, delay, catchReach, catchesOnce, form, reach, height, factor, after, body, blast,
         blastSize, shake)

Routine<> Burst::Appear() { co_await Seconds(appears); }
Routine<> Burst::Remain() { co_await Seconds(after); }

Routine<> Burst::Live() {
    near = Contacts();
    caught.clear();
    if (body) body->SetActive(true);
    Prepare();
    co_await Appear();
    for (float age = 0; age < delay; age += Time::Delta()) {
        if (age == 0 || !catchesOnce) CatchWhoIsNear();
        co_await NextFrame();
    }
    BurstNow();
    co_await Remain();
}

void Burst::CatchWhoIsNear() {
    if (catchReach <= 0) return;
    for (const auto& enemy : near.New(Targets::InDisc(CatchesAround(), catchReach))) {
        if (IsOneOf(ZombieHandle(enemy), caught)) continue;  // Prepare has caught him already
        caught.push_back(enemy);
        Catch(*enemy);
    }
}

Targets::Zombies Burst::Reached() {
    switch (form) {
        case Form::Ball:
            return Targets::InBall(Position(), reach);
        case Form::Disc:
            return Targets::InDisc(Position(), reach);
        case Form::Column:
            return Targets::InColumn(Position(), reach, height);
        case Form::Field:
            return Targets::All();
        case Form::Caught:
            break;
    }
    Targets::Zombies alive;
    for (const ZombieHandle& enemy : caught)
        if (enemy.IsAlive()) alive.push_back(enemy.Get());
    return alive;
}

// The thing lets go of all whom it has caught, and strikes them after that.
void Burst::BurstNow() {
    Holds::EndAllOf(*this);
    if (body) body->SetActive(false);
    Effect::Play(blast, Position())->SetSize(blastSize);
    shake.Play(launch->Gun());
    for (const auto& enemy : Reached()) {
        Strike(*enemy);
        if (!enemy->isDead()) StrikeDone(*enemy);
    }
}

}  // namespace Orvale
