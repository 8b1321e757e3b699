#include "effects/sound_palette.h"

#include <algorithm>
#include <cmath>

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/events/battle_events.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/user_data.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(SoundPalette::SoundCategory, Name, Sounds)
DESCRIBE(SoundPalette, _categories, StopWhenGameEnd)

namespace {

constexpr float kPaletteSwitchFade = 0.25f;  // seconds

Tween FadeVolume(const engine::Ref<engine::SoundSource>& source, float from, float to, float seconds) {
    source->SetVolume(from);
    return Tween::Run(*source, seconds, [=](float t) { source->SetVolume(engine::Lerp(from, to, t)); })
        .Ease(engine::Ease::InOutSine);
}

// The loudest sample of a clip, from 0 to 1. It is worked out once for each clip.
float PeakOf(const engine::SoundClip& clip) {
    constexpr float kLoudestSample = 32768;
    static engine::PerRun<std::map<std::string, float>> peaks;
    const auto [entry, isNew] = peaks->try_emplace(clip.Path());
    for (std::size_t i = 0; isNew && i < clip.Samples().size(); ++i)
        entry->second = std::max(entry->second, std::abs(clip.Samples()[i] / kLoudestSample));
    return entry->second;
}

// The factor for a palette's volume, which grows in slow motion: by 2 decibels at half speed, and by at most
// 19 decibels. It grows only as far as the sounds can get louder without distortion. `peak` is the highest
// sample that all sounds can reach together. The formula never comes near its lower limit of -70 decibels.
float LoudnessAt(float timeScale, float peak) {
    constexpr float kHighest = 0.89f;  // 1 decibel below the loudest sample that is possible
    const float decibels = std::clamp(2 * (1 / timeScale - 1), -70.0f, 19.0f);
    const float wanted = std::pow(10.0f, decibels / 20);
    return peak * wanted > kHighest ? std::max(kHighest / peak, 1.0f) : wanted;
}

}  // namespace

std::string SoundPalette::NameOf(const Clip& clip) {
    return clip ? clip->Path().substr(clip->Path().rfind('/') + 1) : "";
}

std::string SoundPalette::AudioChannel::ClipName() const { return NameOf(Source->Clip()); }

bool SoundPalette::AudioChannel::Plays(const std::string& clip) const {
    return IsPlaying() && !isFadingOut && ClipName() == clip;
}

void SoundPalette::Init(int maxChannels, int maxPlayingSounds, const std::vector<Clip>& sounds,
                        engine::Ref<engine::MixerGroup> mixerGroup) {
    _maxPlayingSounds = maxPlayingSounds;
    _mixerGroup = mixerGroup ? std::move(mixerGroup) : engine::Assets::Make<engine::MixerGroup>();
    _lastTimeScale = _baseTimeScale = 1;
    _isEnableSoundEffect = SoundManager::AreEffectsOn();
    for (int i = static_cast<int>(_channels.size()); i < maxChannels; ++i) {
        const auto source =
            engine::SceneObject::Create("_SoundPalette_Channel_" + std::to_string(i), &Object())
                ->Add<engine::SoundSource>();
        source->SetGroup(_mixerGroup);
        _channels.push_back({.Index = i, .Source = source});
    }

    _soundTable.clear();
    for (const Clip& clip : sounds) _soundTable[NameOf(clip)] = clip;
    for (const SoundCategory& category : _categories) {
        _categoryTable[category.Name] = &category;
        for (const Clip& clip : category.Sounds) {
            // A second clip of the same name gets a 1 after its name, the next one a 2.
            const std::string name = category.Name + "/" + NameOf(clip);
            std::string key = name;
            for (int n = 1; _soundTable.contains(key); ++n) key = name + std::to_string(n);
            _soundTable[key] = clip;
        }
    }
}

// ---- What plays

SoundPalette::SoundPath SoundPalette::GetSoundPath(const std::string& path) const {
    const std::vector<std::string> parts = engine::Split(path, "/");
    if (parts.size() > 1 && _categoryTable.contains(parts[0])) return {parts[0], parts[1]};
    return {"", path};
}

SoundPalette::AudioChannel* SoundPalette::Channel(int index) {
    return index >= 0 && index < std::ssize(_channels) ? &_channels[index] : nullptr;
}

SoundPalette::AudioChannel* SoundPalette::IsSoundPlaying(const std::string& path) {
    const std::string clip = GetSoundPath(path).Clip;
    for (AudioChannel& channel : _channels)
        if (channel.Plays(clip)) return &channel;
    return nullptr;
}

SoundPalette::AudioChannel* SoundPalette::IsLoopSoundPlaying(const std::string& path) {
    const std::string clip = GetSoundPath(path).Clip;
    for (AudioChannel& channel : _channels)
        if (channel.IsLoop() && channel.Plays(clip)) return &channel;
    return nullptr;
}

int SoundPalette::GetPlayingClipCount(const std::string& path) const {
    const std::string clip = GetSoundPath(path).Clip;
    return static_cast<int>(std::ranges::count_if(
        _channels, [&](const auto& channel) { return !channel.IsLoop() && channel.Plays(clip); }));
}

int SoundPalette::GetPlayingLoopingClipCount(const std::string& path) {
    const std::string clip = GetSoundPath(path).Clip;
    return static_cast<int>(
        std::ranges::count_if(_channels, [&](const auto& channel) { return channel.Plays(clip); }));
}

// ---- Playing

SoundPalette::AudioChannel* SoundPalette::PlaySoundHandler(const std::string& soundPath,
                                                           const Request& request, float delay) {
    constexpr float kPlayFadeTime = 0.1f;
    return PlaySoundInTimeOverrideHandler(soundPath, request, /*overrideVolume=*/false, delay, kPlayFadeTime);
}

SoundPalette::AudioChannel* SoundPalette::PlaySoundInTimeOverrideHandler(const std::string& soundPath,
                                                                         const Request& request,
                                                                         bool overrideVolume, float playTime,
                                                                         float playFadeTime) {
    AudioChannel* channel = PlaySoundOverrideHandler(soundPath, request, overrideVolume);
    if (!channel) return nullptr;
    channel->PlayTime = playTime;
    channel->PlayFadeTime = playFadeTime;
    return channel;
}

SoundPalette::AudioChannel* SoundPalette::PlaySoundOverrideHandler(const std::string& soundPath,
                                                                   const Request& request,
                                                                   bool overrideVolume) {
    // While this palette silences all other sounds, the switch for sound effects is off, but not by the
    // player's choice.
    const bool isOffByPlayer = !_isEnableSoundEffect && !_isTurnOffGlobalSound;
    if (isOffByPlayer) return nullptr;
    if (!request.loop)
        return GetPlayingClipCount(soundPath) <= _maxPlayingSounds ? PlaySound(soundPath, request) : nullptr;
    const AudioChannel* running = IsLoopSoundPlaying(soundPath);
    if (!running || request.forcePlay) return PlaySound(soundPath, request);
    if (overrideVolume) running->Source->SetVolume(request.volume);
    return nullptr;
}

SoundPalette::AudioChannel* SoundPalette::PlaySound(const std::string& path, const Request& request) {
    if (const auto [category, name] = GetSoundPath(path); !category.empty() && name == "Random") {
        const std::vector<Clip>& clips = _categoryTable.at(category)->Sounds;
        if (clips.empty()) return nullptr;
        return PlaySound(clips[engine::Random::Range(0, static_cast<int>(clips.size()))], request);
    }
    const auto entry = _soundTable.find(path);
    return entry == _soundTable.end() ? nullptr : PlaySound(entry->second, request);
}

SoundPalette::AudioChannel* SoundPalette::PlaySound(const Clip& clip, const Request& request) {
    if (StopWhenGameEnd && (_stopSound || GameHub::instance()->IsGameEnd())) {
        CDebug::Log("sound stop 3 ");
        return nullptr;
    }
    const auto channel = std::ranges::find(_channels, /*isPlaying=*/false, &AudioChannel::IsPlaying);
    if (!clip || channel == _channels.end()) return nullptr;

    channel->BaseVolume = request.volume;
    channel->BasePitch = request.pitch;
    engine::SoundSource& source = *channel->Source;
    source.SetPosition(request.position);
    source.SetClip(clip);
    source.SetLooping(request.loop);
    source.SetPitch(GetPitchByTimeScale(request.pitch));
    source.SetVolume(request.volume);
    DoFadeInVolume(*channel, request.fadeDuration);
    source.Play();
    return &*channel;
}

void SoundPalette::DoFadeInVolume(AudioChannel& channel, float duration) {
    channel.fade.Kill();
    channel.isFadingOut = false;
    if (duration > 0) channel.fade = FadeVolume(channel.Source, 0, channel.BaseVolume, duration);
}

// ---- Stopping

void SoundPalette::StopSoundHandler(const std::string& soundPath, float fadeDuration, bool checkloop) {
    AudioChannel* channel = checkloop ? IsLoopSoundPlaying(soundPath) : IsSoundPlaying(soundPath);
    if (channel) DoFadeOutVolume(*channel, fadeDuration);
}

void SoundPalette::StopSoundHandler(AudioChannel& channel, float fadeDuration) {
    if (!channel.isFadingOut) DoFadeOutVolume(channel, fadeDuration);
}

void SoundPalette::DoFadeOutVolume(AudioChannel& channel, float duration) {
    channel.fade.Kill();
    channel.isFadingOut = duration > 0;
    if (!channel.isFadingOut) return channel.Source->Stop();
    channel.fade =
        FadeVolume(channel.Source, channel.Source->Volume(), 0, duration).OnEnd([source = channel.Source] {
            source->Stop();
        });
}

void SoundPalette::OnSoundConfigChange() {
    const bool isOffByPlayer = !_isEnableSoundEffect && !_isTurnOffGlobalSound;
    if (isOffByPlayer) FadeOutAllPlayingClips(kPaletteSwitchFade);
}

void SoundPalette::FadeOutAllPlayingClips(float duration) {
    for (AudioChannel& channel : _channels)
        if (channel.IsPlaying()) StopSoundHandler(channel, duration);
}

// Uses the player's switch for sound effects to silence the other sounds. If the player himself has switched
// them off, there is nothing to silence, and this palette must stay silent, too.
void SoundPalette::TurnOffGlobalSoundHandler(bool isTurnOffGlobalSound) {
    if (!GameHub::instance()) return;
    GameHub& system = *GameHub::instance();
    if (isTurnOffGlobalSound && !system.userData->isEnableSoundEffect()) return;
    if (_isTurnOffGlobalSound == isTurnOffGlobalSound) return;
    _isTurnOffGlobalSound = isTurnOffGlobalSound;
    // If the game is saved while the other sounds are silent, it takes the player's own choice from
    // `cacheSoundEff`. This choice is "on", or this function would have ended above.
    system.cacheSoundEff = isTurnOffGlobalSound ? std::optional(true) : std::nullopt;
    _isEnableSoundEffect = !isTurnOffGlobalSound;
    system.userData->SetIsEnableSoundEffect(_isEnableSoundEffect);
}

// ---- Events of the game, and slow motion

void SoundPalette::SetupForBattle() {
    const bool isFirstCall = !StopWhenGameEnd;
    StopWhenGameEnd = true;
    if (isFirstCall && IsActive()) GameHub::Events().AddEventHandler<&SoundPalette::OnGameEnd>(this);
}

void SoundPalette::OnEnable() {
    _stopSound = false;
    for (AudioChannel& channel : _channels) {
        DoFadeOutVolume(channel, /*duration=*/0);
        channel.Source->SetLooping(false);
    }
    if (StopWhenGameEnd) GameHub::Events().AddEventHandler<&SoundPalette::OnGameEnd>(this);
}

void SoundPalette::OnDisable() {
    if (_mixerGroup) _mixerGroup->volume = 1;
    if (StopWhenGameEnd) GameHub::Events().RemoveEventHandler<&SoundPalette::OnGameEnd>(this);
    for (const AudioChannel& channel : _channels)
        if (channel.Source)
            channel.Source->SetClip(nullptr);  // a source with a clip plays it when its object is switched on
}

void SoundPalette::OnGameEnd(const GameEndEvent&) {
    _stopSound = true;
    for (AudioChannel& channel : _channels) DoFadeOutVolume(channel, /*duration=*/0);
}

void SoundPalette::OnFrame() {
    const bool wasOn = _isEnableSoundEffect;
    _isEnableSoundEffect = SoundManager::AreEffectsOn();
    if (wasOn && !_isEnableSoundEffect) OnSoundConfigChange();
    const float scale = engine::Time::Scale();
    const bool hasNewScale = scale != _lastTimeScale;
    _lastTimeScale = scale;
    if (hasNewScale) OnTimeScaleChange(scale);
}

// Sets the volume of the palette. Sounds are loudest at their start, so this has to come after all sounds
// that start in this frame.
void SoundPalette::OnLateFrame() {
    const float scale = engine::Time::Scale();
    if (scale == 0 || !_mixerGroup) return;
    float peak = 0;
    for (const AudioChannel& channel : _channels)
        if (scale < 1 && channel.IsPlaying())
            peak += PeakOf(*channel.Source->Clip()) * channel.Source->Volume();
    _mixerGroup->volume = LoudnessAt(scale, peak);
}

float SoundPalette::GetPitchByTimeScale(float basePitch) const {
    return engine::Time::Scale() / _baseTimeScale * basePitch;
}

void SoundPalette::OnTimeScaleChange(float) {
    for (const AudioChannel& channel : _channels)
        channel.Source->SetPitch(GetPitchByTimeScale(channel.BasePitch));
}

}  // namespace Orvale
