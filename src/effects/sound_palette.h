#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/core/tween.h"

namespace Orvale {

struct GameEndEvent;

// Plays the sounds of one gun or enemy on channels of its own. If all channels are busy, a new sound is not
// played. In slow motion the sounds get lower and louder. Callers name a sound by its clip's name, by
// "Category/Name", or by "Category/Random" for a random clip of a category.
class SoundPalette : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Clip = engine::Ref<engine::SoundClip>;

    struct SoundCategory {
        DESCRIBED_RECORD()
        std::string Name;
        std::vector<Clip> Sounds;
    };

    struct AudioChannel {
        bool IsPlaying() const { return Source->IsPlaying(); }
        bool IsLoop() const { return Source->IsLooping(); }
        std::string ClipName() const;
        bool Plays(const std::string& clip) const;  // false while the clip fades out

        int Index = 0;  // for Channel()
        engine::Ref<engine::SoundSource> Source;
        float BaseVolume = 1, BasePitch = 1;   // as requested: without fades and slow motion
        float PlayTime = 0, PlayFadeTime = 0;  // no effect: nothing reads them
        engine::Tween fade;
        bool isFadingOut = false;  // the functions that look for a sound ignore this channel
    };

    struct Request {
        engine::Vec3 position;
        float pitch = 1;
        bool loop = false;
        float fadeDuration = 0;  // seconds in which the sound fades in
        float volume = 1;
        bool forcePlay = false;  // starts a loop even if the same loop is playing already
    };

    // `maxChannels` limits how many sounds play at the same time, and `maxPlayingSounds` how often one clip
    // does. The palette changes the volume of `mixerGroup` in slow motion, so no other sounds should be in
    // this group. If the group is absent, the palette makes one.
    void Init(int maxChannels, int maxPlayingSounds, const std::vector<Clip>& sounds,
              engine::Ref<engine::MixerGroup> mixerGroup);
    void SetupForBattle();  // from now on the palette falls silent when the battle ends

    // These return the channel that plays the sound, or null if the sound was not started. A loop that is
    // playing already isn't started again, but with `overrideVolume` it takes the new volume. `delay`,
    // `playTime` and `playFadeTime` have no effect: the sound starts at once.
    AudioChannel* PlaySoundHandler(const std::string& soundPath, const Request& request, float delay = 0);
    AudioChannel* PlaySoundOverrideHandler(const std::string& soundPath, const Request& request,
                                           bool overrideVolume);
    AudioChannel* PlaySoundInTimeOverrideHandler(const std::string& soundPath, const Request& request,
                                                 bool overrideVolume, float playTime, float playFadeTime);

    // With `checkloop` only a looping sound is stopped.
    void StopSoundHandler(const std::string& soundPath, float fadeDuration, bool checkloop = true);
    void StopSoundHandler(AudioChannel& channel, float fadeDuration);
    void FadeOutAllPlayingClips(float duration);
    AudioChannel* Channel(int index);  // null if there is no such channel
    // In spite of its name, this also counts sounds that don't loop.
    int GetPlayingLoopingClipCount(const std::string& path);

    void OnSoundConfigChange();  // fades all sounds out if the player has switched sound effects off
    void TurnOffGlobalSoundHandler(bool isTurnOffGlobalSound);  // silences all sounds except this palette's

    bool StopWhenGameEnd = false;  // set by SetupForBattle

private:
    struct SoundPath {
        std::string Category, Clip;  // the category is empty if the path names none
    };

    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { TurnOffGlobalSoundHandler(false); }
    void OnFrame() override;
    void OnLateFrame() override;
    void OnGameEnd(const GameEndEvent&);
    void OnTimeScaleChange(float scale);
    float GetPitchByTimeScale(float basePitch) const;

    static std::string NameOf(const Clip& clip);
    SoundPath GetSoundPath(const std::string& path) const;
    // In spite of their names, these two functions return the first channel that plays the sound, or null.
    AudioChannel* IsSoundPlaying(const std::string& path);
    AudioChannel* IsLoopSoundPlaying(const std::string& path);
    int GetPlayingClipCount(const std::string& path) const;  // without loops

    AudioChannel* PlaySound(const std::string& path, const Request& request);
    AudioChannel* PlaySound(const Clip& clip, const Request& request);
    static void DoFadeInVolume(AudioChannel& channel, float duration);
    static void DoFadeOutVolume(AudioChannel& channel, float duration);

    std::vector<SoundCategory> _categories;
    std::map<std::string, const SoundCategory*> _categoryTable;
    std::map<std::string, Clip> _soundTable;  // by "Name" or "Category/Name"
    std::deque<AudioChannel> _channels;
    engine::Ref<engine::MixerGroup> _mixerGroup;
    int _maxPlayingSounds = 15;  // a clip can play `_maxPlayingSounds` + 1 times at once
    float _lastTimeScale = 1;
    float _baseTimeScale = 1;            // the time scale at which sounds have their usual pitch
    bool _isEnableSoundEffect = true;    // the switch for sound effects, as it was in the last frame
    bool _stopSound = false;             // whether the battle has ended
    bool _isTurnOffGlobalSound = false;  // whether this palette has silenced all other sounds
};

}  // namespace Orvale
