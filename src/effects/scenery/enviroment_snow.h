#pragma once

#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/scene/component.h"

namespace engine {
class CanvasParticles;
class ParticleSystem;
}  // namespace engine

namespace Orvale {

// Falling snow. Gusts of wind blow the flakes to one side; a calm follows each gust.
class Enviroment_Snow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool StartNow = false;      // whether a gust starts in the next step
    bool IsRandom = false;      // whether a gust is blowing
    bool TurnFrequence = true;  // whether the wind is calm

private:
    void OnPhysicsStep() override;
    void BeginGust();
    void Blow();
    void BeginCalm();
    void SetRate(int least, int beyond);

    // Only one of these two exists.
    engine::Ref<engine::ParticleSystem> SnowParticles;  // snow in the world
    engine::Ref<engine::CanvasParticles> flatSnow;      // snow on a screen

    engine::Vec2 sleepTime{5, 10};  // the shortest and the longest calm, in seconds
    engine::Curve CurverParAnim;    // the wind during a gust, from its start (0) to its end (1)
    float Duration = 3;             // how many seconds a gust lasts
    float StrengtWind = 5;          // a larger number makes the wind weaker: it divides the curve
    float timeCount = 0;            // seconds since the gust began
    float timeCountFrequence = 0;   // seconds since the calm began
    int durationFrequence = 5;      // how many seconds this calm lasts
    int directionPar = 1;           // the gust's direction along the x axis: -1 or 1
    // Separate random numbers, so that the snow doesn't change the random events of the battle.
    engine::RandomSource random{0};
};

}  // namespace Orvale
