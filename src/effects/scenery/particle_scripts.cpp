#include "effects/scenery/particle_scripts.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

using engine::ParticleSystem, engine::Time;

DESCRIBE(ParticleActivator, intervalMin, intervalMax)
DESCRIBE(ParticleLerpParam, rotationSpeed)
DESCRIBE(FireworksParticleSoundSystem, audioSource, startSound, endSound, minPitch, maxPitch)
DESCRIBE(Enviroment_Snow, SnowParticles, sleepTime, CurverParAnim, Duration, StrengtWind, StartNow, IsRandom)
DESCRIBE(SC_EF_DisWakeUp_01)
DESCRIBE(UpParticleUI, sortingOther)
DESCRIBE(SC_EF_ShellEF_01, ShellEfect)
DESCRIBE(SEF_PlayerBehit_01, MainPar, ParType, ParSize, pos1, pos2, pos3, pos4, rot1, rot2, rot3, rot4,
         testPar, Play)

void ParticleActivator::OnSceneStart() {
    chance = engine::RandomSource(Id());
    currentTime = Time::Now() + chance.Range(intervalMin, intervalMax);
}

void ParticleActivator::OnFrame() {
    if (Time::Now() < currentTime) return;
    Get<ParticleSystem>()->Play();
    currentTime += chance.Range(intervalMin, intervalMax);
}

void ParticleLerpParam::OnFrame() {
    ParticleSystem& particles = *Get<ParticleSystem>();
    particles.SetSourceRoll(engine::Repeat(particles.SourceRoll() + rotationSpeed, 360));
}

void FireworksParticleSoundSystem::OnSceneStart() {
    if (!audioSource) audioSource = Get<engine::SoundSource>();
    const auto particles = Get<ParticleSystem>();
    if (!particles) return engine::log::Error("[FireworksParticleSoundSystem] Missing ParticleSystem!");
    particles->born.Add(this, &FireworksParticleSoundSystem::OnBorn);
    particles->died.Add(this, &FireworksParticleSoundSystem::OnDied);
}

void FireworksParticleSoundSystem::Sound(const engine::Ref<engine::SoundClip>& clip) {
    if (!clip || !audioSource || !DSystem::instance()->userData->isEnableSoundEffect()) return;
    audioSource->SetPitch(engine::Lerp(std::max(minPitch, 0.0f), std::max(maxPitch, 0.0f), chance.Value()));
    audioSource->PlayOnce(clip);
}

void Enviroment_Snow::BeginGust() {
    SnowParticles->SetRate(static_cast<float>(chance.Range(30, 50)));
    for (engine::SceneObject* child : SnowParticles->Object().Children()) child->SetActive(true);
    directionPar = chance.Range(0, 100) < 51 ? -1 : 1;
    IsRandom = true;
    timeCount = 0;
}

void Enviroment_Snow::OnPhysicsStep() {
    if (std::exchange(StartNow, false)) BeginGust();
    timeCount += Time::Delta();
    if (!IsRandom) {
        StartNow = timeCount > static_cast<float>(durationFrequence);
        return;
    }
    SnowParticles->SetVelocityOfAll(
        {CurverParAnim.At(timeCount / Duration) / StrengtWind * directionPar, 0, 0});
    if (timeCount <= Duration) return;
    SnowParticles->SetRate(static_cast<float>(chance.Range(10, 15)));
    durationFrequence = chance.Range(engine::ToInt(sleepTime.x), engine::ToInt(sleepTime.y));
    IsRandom = false;
    timeCount = 0;
}

void SC_EF_DisWakeUp_01::OnSceneStart() {
    constexpr int kOverOthers = 10;
    for (const auto& particles : Object().GetAllBelow<ParticleSystem>())
        particles->SetOrder(particles->Order() + kOverOthers);
}

void SEF_PlayerBehit_01::Play(int typePar) {
    ParType = typePar;
    if (ParType >= 0 && ParType < 4) {
        MainPar->Object().SetLocalPosition(std::array{pos1, pos2, pos3, pos4}[ParType]);
        MainPar->SetStartAngle(std::array{rot1, rot2, rot3, rot4}[ParType]);
    }
    MainPar->SetSize({ParSize, ParSize});
    MainPar->Play();
}

void SEF_PlayerBehit_01::OnFrame() {
    if (std::exchange(testPar, false)) Play(ParType);
}

}  // namespace Orvale
