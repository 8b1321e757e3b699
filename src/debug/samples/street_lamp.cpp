#include "debug/samples/street_lamp.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/scene/spawn_pool.h"

namespace Orvale {

using engine::Random, engine::Routine, engine::Seconds, engine::SpawnPool, engine::Time;

DESCRIBE(StreetLamp, bulb, hum, sparks, health, flickerTime, OnHit)

void StreetLamp::OnHit(int damage) {
    if (!IsLit()) return;
    health -= damage;
    if (!IsLit()) StartRoutine(GoOut());
}

Routine<> StreetLamp::GoOut() {
    const float end = Time::Now() + flickerTime;
    while (Time::Now() < end) {
        bulb->SetOn(!bulb->IsOn());
        co_await Seconds(Random::Range(0.03f, 0.12f));
    }
    bulb->SetOn(false);
    hum->Stop();
    constexpr float kSecondsOfSparks = 2;
    SpawnPool::Named("Effects").SpawnFor(kSecondsOfSparks, sparks, bulb->Position());
}

}  // namespace Orvale
