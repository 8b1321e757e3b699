#include "effects/scenery/enviroment_snow.h"

#include <utility>

#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/ui/canvas_particles.h"

namespace Orvale {

DESCRIBE(Enviroment_Snow, SnowParticles, flatSnow, sleepTime, CurverParAnim, Duration, StrengtWind, StartNow,
         IsRandom, TurnFrequence)

void Enviroment_Snow::OnPhysicsStep() {
    if (std::exchange(StartNow, false)) BeginGust();
    if (IsRandom) Blow();
    if (!TurnFrequence) return;
    timeCountFrequence += engine::Time::Delta();
    const bool isCalmOver = timeCountFrequence > static_cast<float>(durationFrequence);
    if (!isCalmOver) return;
    StartNow = true;
    TurnFrequence = false;
}

void Enviroment_Snow::BeginGust() {
    SetRate(/*least=*/30, /*beyond=*/50);
    IsRandom = true;
    timeCount = 0;
    engine::SceneObject& snow = flatSnow ? flatSnow->Object() : SnowParticles->Object();
    // Objects below the snow can wait for the first gust. Nothing switches them off again.
    for (engine::SceneObject* child : snow.Children()) child->SetActive(true);
    directionPar = random.Range(0, 100) < 51 ? -1 : 1;  // to the left or to the right
}

void Enviroment_Snow::Blow() {
    timeCount += engine::Time::Delta();
    const float wind =
        CurverParAnim.At(timeCount / Duration) / StrengtWind * static_cast<float>(directionPar);
    if (flatSnow)
        flatSnow->SetWind({wind, 0});
    else
        SnowParticles->SetVelocityOfAll({wind, 0, 0});
    if (timeCount > Duration) BeginCalm();
}

void Enviroment_Snow::BeginCalm() {
    SetRate(/*least=*/10, /*beyond=*/15);
    TurnFrequence = true;
    IsRandom = false;
    durationFrequence = random.Range(engine::ToInt(sleepTime.x), engine::ToInt(sleepTime.y));
    timeCountFrequence = 0;
}

// Sets how many flakes appear in a second: a random number from `least` up to, but without, `beyond`.
void Enviroment_Snow::SetRate(int least, int beyond) {
    const auto rate = static_cast<float>(random.Range(least, beyond));
    if (flatSnow)
        flatSnow->SetRate(rate);
    else
        SnowParticles->SetRate(rate);
}

}  // namespace Orvale
