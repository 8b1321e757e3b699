#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/core/tween.h"

namespace Orvale {

struct GameEndEvent;

// The sounds of one gun or enemy, on channels of its own. A sound that finds none free is dropped. Their
// pitch follows the time scale. A path is a clip's name, "Category/Name", or "Category/Random".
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
        bool Plays(const std::string& clip) const;  // and is not fading out

        int Index = 0;
        engine::Ref<engine::SoundSource> Source;
        float BaseVolume = 1, BasePitch = 1;
        float PlayTime = 0, PlayFadeTime = 0;  // for its owner: they neither delay nor end the sound
        engine::Tween fade;
        bool isFadingOut = false;  // then no search finds it
    };

    struct Request {
        engine::Vec3 position;
        float pitch = 1;
        bool loop = false;
        float fadeDuration = 0, volume = 1;
        bool forcePlay = false;  // a loop also when it runs already
    };

    // The group gets louder in slow motion, so it should be the owner's own.
    void Init(int maxChannels, int maxPlayingSounds, const std::vector<Clip>& sounds,
              engine::Ref<engine::MixerGroup> mixerGroup);
    void SetupForBattle();  // silent from the battle's end on

    // The channel that has started; none for one that was dropped. With `overrideVolume`, a loop that runs
    // already takes the new volume.
    AudioChannel* PlaySoundHandler(const std::string& soundPath, const Request& request, float delay = 0);
    AudioChannel* PlaySoundOverrideHandler(const std::string& soundPath, const Request& request,
                                           bool overrideVolume);
    AudioChannel* PlaySoundInTimeOverrideHandler(const std::string& soundPath, const Request& request,
                                                 bool overrideVolume, float playTime, float playFadeTime);

    void StopSoundHandler(const std::string& soundPath, float fadeDuration, bool checkloop = true);
    void StopSoundHandler(AudioChannel& channel, float fadeDuration);
    void FadeOutAllPlayingClips(float duration);
    AudioChannel* Channel(int index);                         // none for a number that it lacks
    int GetPlayingLoopingClipCount(const std::string& path);  // also those that don't loop

    void OnSoundConfigChange();  // fades all out if the player wants no effects
    void TurnOffGlobalSoundHandler(bool isTurnOffGlobalSound);  // all other sounds of the game

    bool StopWhenGameEnd = false;

private:
    struct SoundPath {
        std::string Category, Clip;  // the first is empty unless the path names one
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
    // The first channel that plays it, or none.
    AudioChannel* IsSoundPlaying(const std::string& path);
    AudioChannel* IsLoopSoundPlaying(const std::string& path);
    int GetPlayingClipCount(const std::string& path) const;  // those that don't loop

    AudioChannel* PlaySound(const std::string& path, const Request& request);
    AudioChannel* PlaySound(const Clip& clip, const Request& request);
    static void DoFadeInVolume(AudioChannel& channel, float duration);
    static void DoFadeOutVolume(AudioChannel& channel, float duration);

    std::vector<SoundCategory> _categories;
    std::map<std::string, const SoundCategory*> _categoryTable;
    std::map<std::string, Clip> _soundTable;
    std::deque<AudioChannel> _channels;
    engine::Ref<engine::MixerGroup> _mixerGroup;
    int _maxPlayingSounds = 15;  // of one clip; one more is let through
    float _lastTimeScale = 1;
    float _baseTimeScale = 1;  // at which sounds have their own pitch; slower time makes them lower
    bool _isEnableSoundEffect = true, _stopSound = false;
    bool _isTurnOffGlobalSound = false;
};

}  // namespace Orvale
