#include "guns/broken_thor/broken_thor_sound.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"
#include "game/user_data.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kHitRingsOn = 0.3f;  // seconds after a strike

bool HearsBrokenThor() { return GameHub::instance()->userData->isEnableSoundEffect(); }

Ref<SoundClip> ThorClip(EffectID id) {
    return SoundManager::instance()->GetFreeAudioClip(DUtil::GetPathEffByID(id), "BrokenThor");
}

}  // namespace

BrokenThorSound::BrokenThorSound(SceneObject& model)
    : hitSourceRoot(model), gunAudioSource(model.GetOrAdd<SoundSource>()) {}

// ---- The gun

void BrokenThorSound::PlaySound(EffectID id) {
    isIdleSound = false;
    if (!HearsBrokenThor()) return;
    gunAudioSource->Stop();
    gunAudioSource->SetLooping(false);
    gunAudioSource->SetClip(ThorClip(id));
    gunAudioSource->Play();
}

void BrokenThorSound::PlaySoundLoop(EffectID id) {
    gunAudioSource->Stop();
    gunAudioSource->SetClip(ThorClip(id));
    gunAudioSource->SetLooping(true);
    if (!HearsBrokenThor()) return;
    gunAudioSource->Play();
    isIdleSound = true;
}

void BrokenThorSound::PlaySoundIdle() { PlaySoundLoop(EffectID::BrokenThorIdle); }

void BrokenThorSound::StopSound() {
    gunAudioSource->Stop();
    isIdleSound = false;
    for (Struck& struck : playedSound) struck.until = 0;
    Update();
}

void BrokenThorSound::PauseGunSound() {
    gunAudioSource->Pause();
    for (const Struck& struck : playedSound) struck.source->Pause();
}

void BrokenThorSound::UnpauseSound() {
    if (!HearsBrokenThor()) return;
    if (isIdleSound)
        gunAudioSource->Resume();
    else
        PlaySoundIdle();  // a sound that was no loop does not go on after a pause
    for (const Struck& struck : playedSound) struck.source->Resume();
}

// ---- The enemies whom the rays strike

Ref<SoundSource> BrokenThorSound::FreeSource() {
    if (hitAudioSource.empty()) return hitSourceRoot->Add<SoundSource>();
    const auto source = hitAudioSource.back();
    hitAudioSource.pop_back();
    return source;
}

void BrokenThorSound::HitZombie(ZombieBase& zombie, bool isFocused) {
    // Seconds of the clip; each loop starts elsewhere, so that no two sound alike.
    constexpr float kStartsWithin = 2;
    constexpr float kQuiet = 0.25f;  // the volume of rays that strike without focus
    if (!HearsBrokenThor()) return;
    const float until = Time::Now() + kHitRingsOn;
    const ZombieHandle held = &zombie;
    const auto playing = std::ranges::find(playedSound, held, &Struck::zombie);
    if (playing != playedSound.end()) {
        playing->until = until;
        return;
    }

    const auto source = FreeSource();
    source->SetClip(ThorClip(EffectID::BrokenThorHit));
    source->SetVolume(isFocused ? 1 : kQuiet);
    source->SetLooping(true);
    source->Play();
    source->SetPlayTime(Random::Range(0.0f, kStartsWithin));
    playedSound.push_back({held, source, until});
}

void BrokenThorSound::Update() {
    std::erase_if(playedSound, [this](const Struck& struck) {
        if (Time::Now() < struck.until) return false;
        struck.source->SetClip(nullptr);  // else the source would play again when the gun is switched on
        hitAudioSource.push_back(struck.source);
        return true;
    });
}

}  // namespace Orvale
