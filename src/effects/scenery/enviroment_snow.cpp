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
    if (timeCountFrequence > static_cast<float>(durationFrequence)) StartNow = true, TurnFrequence = false;
}

void Enviroment_Snow::BeginGust() {
    SetRate(30, 50);
    IsRandom = true;
    timeCount = 0;
    for (engine::SceneObject* child : (flatSnow ? flatSnow->Object() : SnowParticles->Object()).Children())
        child->SetActive(true);
    directionPar = chance.Range(0, 100) < 51 ? -1 : 1;
}

void Enviroment_Snow::Blow() {
    timeCount += engine::Time::Delta();
    const float wind =
        CurverParAnim.At(timeCount / Duration) / StrengtWind * static_cast<float>(directionPar);
    flatSnow ? flatSnow->SetWind({wind, 0}) : SnowParticles->SetVelocityOfAll({wind, 0, 0});
    if (timeCount > Duration) BeginCalm();
}

void Enviroment_Snow::BeginCalm() {
    SetRate(10, 15);
    TurnFrequence = true;
    IsRandom = false;
    durationFrequence = chance.Range(engine::ToInt(sleepTime.x), engine::ToInt(sleepTime.y));
    timeCountFrequence = 0;
}

void Enviroment_Snow::SetRate(int least, int beyond) {
    const auto rate = static_cast<float>(chance.Range(least, beyond));
    flatSnow ? flatSnow->SetRate(rate) : SnowParticles->SetRate(rate);
}

}  // namespace Orvale
