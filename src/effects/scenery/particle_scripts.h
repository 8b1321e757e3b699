#pragma once

#include "engine/animation/curve.h"
#include "engine/audio/sound_source.h"
#include "engine/render/particle_system.h"

namespace Orvale {

// Small components for the particles on their object. What they leave to chance they draw from a source of
// their own, so that what is only seen changes nothing else.

// Plays them at random intervals.
class ParticleActivator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnFrame() override;

    float intervalMin = 1, intervalMax = 1, currentTime = 0;
    engine::RandomSource chance{0};
};

// Turns the form that they start in.
class ParticleLerpParam : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float rotationSpeed = 0;  // degrees a frame
};

// Each of them sounds as it is born and as it dies.
class FireworksParticleSoundSystem : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnBorn(engine::Vec3) { Sound(startSound); }
    void OnDied(engine::Vec3) { Sound(endSound); }
    void Sound(const engine::Ref<engine::SoundClip>& clip);

    engine::Ref<engine::SoundSource> audioSource;
    engine::Ref<engine::SoundClip> startSound, endSound;
    float minPitch = 0.5f, maxPitch = 1;
    engine::RandomSource chance{0};
};

// Snow in which gusts and calms take turns.
class Enviroment_Snow : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool StartNow = false, IsRandom = false;  // a gust is due; one blows

private:
    void OnPhysicsStep() override;
    void BeginGust();

    engine::Ref<engine::ParticleSystem> SnowParticles;
    engine::Vec2 sleepTime{5, 10};  // of a calm
    engine::Curve CurverParAnim;    // the wind over a gust, which `StrengtWind` divides
    float Duration = 3, StrengtWind = 5;
    float timeCount = 0, directionPar = 1;
    int durationFrequence = 5;
    engine::RandomSource chance{0};
};

// Draws all below it over other effects.
class SC_EF_DisWakeUp_01 : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
};

// Gives them an order among what is drawn over a screen.
class UpParticleUI : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { Get<engine::Visual>()->SetOrder(sortingOther); }

    int sortingOther = 5;
};

class SC_EF_ShellEF_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::ParticleSystem> ShellEfect;
};

// The mark of a blow, from one of four sides.
class SEF_PlayerBehit_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Play(int typePar);  // 0 to 3; any other number keeps the last side

private:
    void OnFrame() override;

    engine::Ref<engine::ParticleSystem> MainPar;
    engine::Vec3 pos1, pos2, pos3, pos4;
    float rot1 = 0, rot2 = -90, rot3 = 180, rot4 = 90, ParSize = 1.2f;
    int ParType = 0;
    bool testPar = false;  // plays it once
};

}  // namespace Orvale
