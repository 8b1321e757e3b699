#include "engine/audio/sound_source.h"

#include <algorithm>
#include <utility>

#include "engine/audio/mixer.h"
#include "engine/audio/sound_listener.h"
#include "engine/core/timer.h"

namespace engine {

DESCRIBE(SoundSource, clip, group, playOnEnable, loop, mute, volume, pitch, spatialBlend, minDistance,
         maxDistance, Play, PlayAfter, Pause, Resume, Stop)

Ref<SoundSource> SoundSource::PlayAt(const Ref<SoundClip>& clip, Vec3 position, float volume) {
    const Ref<SceneObject> object = SceneObject::Create("Sound");
    object->SetPosition(position);
    const Ref<SoundSource> source = object->Add<SoundSource>();
    source->spatialBlend = 1;
    source->volume = volume;
    source->SetClip(clip);
    source->Play();
    Timer::AfterReal(
        clip ? clip->Length() : 0, [object] { object->Destroy(); }, /*owner=*/object.Get());
    return source;
}

void SoundSource::Play() {
    if (main && main->paused && !main->ended) return Resume();
    PlayAfter(0);
}

void SoundSource::PlayAfter(float seconds) {
    if (main) main->ended = true;
    main = Start(clip);
    if (main) main->delay = seconds;
}

void SoundSource::PlayOnce(const Ref<SoundClip>& clip, float volume) {
    auto voice = Start(clip, volume);
    if (voice) extras.push_back({std::move(voice), volume});
}

void SoundSource::Pause() {
    if (main) main->paused = true;
    for (const Extra& extra : extras) extra.voice->paused = true;
}

void SoundSource::Resume() {
    if (main) main->paused = false;
    for (const Extra& extra : extras) extra.voice->paused = false;
}

void SoundSource::Stop() {
    if (main) main->ended = true;
    for (const Extra& extra : extras) extra.voice->ended = true;
    main = nullptr;
    extras.clear();
}

bool SoundSource::IsPlaying() const {
    const auto isRunning = [](const Voice& voice) { return !voice.ended && !voice.paused; };
    return (main && isRunning(*main)) ||
           std::ranges::any_of(extras, [&](const Extra& extra) { return isRunning(*extra.voice); });
}

float SoundSource::PlayTime() const { return main && !main->ended ? static_cast<float>(main->time) : 0; }

void SoundSource::SetPlayTime(float seconds) {
    if (!main || main->ended) return;
    const bool paused = main->paused;
    PlayAfter(0);  // a new voice, because a voice that is heard already can't jump within its clip
    main->paused = paused;
    main->time = std::clamp(seconds, 0.0f, clip->Length());
}

void SoundSource::SetClip(Ref<SoundClip> next) {
    if (next == clip) return;
    clip = std::move(next);
    if (main) main->ended = true;
}

void SoundSource::OnEnable() {
    if (playOnEnable) Play();
}

void SoundSource::OnLateFrame() {
    if (main) UpdateTone(*main);
    std::erase_if(extras, [](const Extra& extra) { return extra.voice->ended; });
    for (const Extra& extra : extras) UpdateTone(*extra.voice, extra.volume);
}

void SoundSource::OnDisable() { Stop(); }

std::shared_ptr<Voice> SoundSource::Start(const Ref<SoundClip>& clip, float clipVolume) const {
    if (!clip || !IsActive()) return nullptr;
    auto voice = Mixer::Current().Start(clip);
    UpdateTone(*voice, clipVolume);
    return voice;
}

void SoundSource::UpdateTone(Voice& voice, float clipVolume) const {
    const Vec3 fromEars = SoundListener::FromEars(Position());
    const float distance = fromEars.Length();
    const float nearness = distance <= minDistance ? 1 : 1 - InverseLerp(minDistance, maxDistance, distance);
    // A sound very close to the ears comes from neither side.
    const float side = fromEars.x / std::max({distance, minDistance, 0.01f});
    const float blend = Clamp01(spatialBlend);

    voice.tone.volume = mute ? 0 : Clamp01(volume) * Clamp01(clipVolume) * Lerp(1, nearness, blend);
    voice.tone.volume *= group ? std::max(group->volume, 0.0f) : Mixer::Current().Volume();
    voice.tone.pitch = std::max(pitch, 0.0f);
    voice.tone.pan = side * blend;
    voice.tone.loop = loop && &voice == main.get();
}

}  // namespace engine
