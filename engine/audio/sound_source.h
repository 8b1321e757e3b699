#pragma once

#include <memory>
#include <vector>

#include "engine/audio/mixer_group.h"
#include "engine/audio/sound_clip.h"
#include "engine/scene/component.h"

namespace engine {

struct Voice;

// Plays sounds, everywhere alike or from the place of its object. Sounds take real time whatever the time
// scale; only the pitch slows them down.
class SoundSource final : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;
    static constexpr int kFrameOrder = 1000;  // hears where things are after all have moved

    // Once, from a place. What comes back is gone when the sound is over.
    static Ref<SoundSource> PlayAt(const Ref<SoundClip>& clip, Vec3 position, float volume = 1);

    void Play();  // from the beginning; a paused clip goes on
    void PlayAfter(float seconds);
    void PlayOnce(const Ref<SoundClip>& clip, float volume = 1);  // over what is playing, which goes on
    void Pause();
    void Resume();
    void Stop();
    bool IsPlaying() const;  // also while it waits to begin; not while it is paused
    float PlayTime() const;  // seconds into the clip
    void SetPlayTime(float seconds);

    const Ref<SoundClip>& Clip() const { return clip; }
    void SetClip(Ref<SoundClip> next);  // another one ends what is playing
    const Ref<MixerGroup>& Group() const { return group; }
    void SetGroup(Ref<MixerGroup> next) { group = std::move(next); }
    bool IsLooping() const { return loop; }
    void SetLooping(bool isLooping) { loop = isLooping; }
    bool IsMuted() const { return mute; }  // plays on unheard
    void SetMuted(bool isMuted) { mute = isMuted; }
    float Volume() const { return volume; }
    void SetVolume(float zeroToOne) { volume = zeroToOne; }
    float Pitch() const { return pitch; }  // 2 is twice as fast and an octave higher; at 0 it stands still
    void SetPitch(float factor) { pitch = factor; }

    // 0 is heard everywhere alike, 1 from its place: in full up to the minimum distance, evenly less from
    // there, and no longer at the maximum.
    void SetSpatialBlend(float zeroToOne) { spatialBlend = zeroToOne; }
    void SetDistances(float min, float max) { minDistance = min, maxDistance = max; }

private:
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

    std::shared_ptr<Voice> Start(const Ref<SoundClip>& clip, float ownVolume = 1) const;
    void Shape(Voice& voice, float ownVolume = 1) const;

    Ref<SoundClip> clip;
    Ref<MixerGroup> group;
    bool playOnEnable = true;
    bool loop = false;
    bool mute = false;
    float volume = 1;
    float pitch = 1;
    float spatialBlend = 0;
    float minDistance = 1;
    float maxDistance = 50;

    struct Extra {
        std::shared_ptr<Voice> voice;
        float volume;
    };
    std::shared_ptr<Voice> main;
    std::vector<Extra> extras;
};

}  // namespace engine
