#pragma once

#include <memory>
#include <vector>

#include "engine/audio/mixer_group.h"
#include "engine/audio/sound_clip.h"
#include "engine/scene/component.h"

namespace engine {

struct Voice;

// Plays sounds that are equally loud everywhere, or that come from the place of the object. The time scale
// has no influence on sounds; only a lower pitch makes them slower.
class SoundSource final : public Component {
    DESCRIBED(Component)
public:
    static constexpr bool kToleratesAbsence = true;  // calls through an absent Ref are logged and do nothing
    static constexpr int kFrameOrder = 1000;  // late, when all other components have moved their objects

    // Plays a clip once from a place. The returned source is destroyed when the sound is over.
    static Ref<SoundSource> PlayAt(const Ref<SoundClip>& clip, Vec3 position, float volume = 1);

    void Play();                    // continues a paused clip, and otherwise starts from the beginning
    void PlayAfter(float seconds);  // starts from the beginning after this delay
    void PlayOnce(const Ref<SoundClip>& clip, float volume = 1);  // in addition to what is playing
    // The next four functions also apply to the clips of PlayOnce.
    void Pause();
    void Resume();
    void Stop();
    bool IsPlaying() const;  // true during the delay of PlayAfter, and false while paused

    float PlayTime() const;  // seconds into the clip; 0 when the clip has ended
    void SetPlayTime(float seconds);

    const Ref<SoundClip>& Clip() const { return clip; }
    void SetClip(Ref<SoundClip> next);  // a different clip stops the one that is playing
    const Ref<MixerGroup>& Group() const { return group; }
    void SetGroup(Ref<MixerGroup> next) { group = std::move(next); }
    bool IsLooping() const { return loop; }
    void SetLooping(bool isLooping) { loop = isLooping; }
    bool IsMuted() const { return mute; }  // a muted clip still plays, but can't be heard
    void SetMuted(bool isMuted) { mute = isMuted; }
    float Volume() const { return volume; }
    void SetVolume(float zeroToOne) { volume = zeroToOne; }
    // With a pitch of 2 the clip is twice as fast and an octave higher. With 0 the clip stands still.
    float Pitch() const { return pitch; }
    void SetPitch(float factor) { pitch = factor; }

    // With 0 the sound is equally loud everywhere. With 1 it comes from the place of the object: it has its
    // full volume up to the distance `min`, becomes evenly quieter from there, and is silent from `max` on.
    void SetSpatialBlend(float zeroToOne) { spatialBlend = zeroToOne; }
    void SetDistances(float min, float max) {
        minDistance = min;
        maxDistance = max;
    }

private:
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;

    // Start returns null while this source is inactive, or without a clip. UpdateTone sets the voice's
    // volume, pitch and side. `clipVolume` is the volume that PlayOnce was given, beside the volume of this
    // source.
    std::shared_ptr<Voice> Start(const Ref<SoundClip>& clip, float clipVolume = 1) const;
    void UpdateTone(Voice& voice, float clipVolume = 1) const;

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
    std::shared_ptr<Voice> main;  // plays `clip`; null before the first Play
    std::vector<Extra> extras;    // the clips of PlayOnce
};

}  // namespace engine
