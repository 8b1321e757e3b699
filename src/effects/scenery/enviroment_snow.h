#pragma once

#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/scene/component.h"

namespace engine {
class CanvasParticles;
class ParticleSystem;
}  // namespace engine

namespace Orvale {

// Snow in which gusts and calms take turns. It has its own source of chance, so that what is only seen
// changes nothing else.
class Enviroment_Snow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool StartNow = false;      // a gust is due
    bool IsRandom = false;      // one blows
    bool TurnFrequence = true;  // it is calm

private:
    void OnPhysicsStep() override;
    void BeginGust();
    void Blow();
    void BeginCalm();
    void SetRate(int least, int beyond);

    engine::Ref<engine::ParticleSystem> SnowParticles;  // in the world,
    engine::Ref<engine::CanvasParticles> flatSnow;      // or on a screen
    engine::Vec2 sleepTime{5, 10};                      // of a calm
    engine::Curve CurverParAnim;                        // the wind over a gust, which `StrengtWind` divides
    float Duration = 3, StrengtWind = 5;
    float timeCount = 0, timeCountFrequence = 0;  // into the gust, and into the calm
    int durationFrequence = 5, directionPar = 1;
    engine::RandomSource chance{0};
};

}  // namespace Orvale
