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

// The loudest moment of a clip, up to 1.
float PeakOf(const engine::SoundClip& clip) {
    static engine::PerRun<std::map<std::string, float>> known;
    const auto [entry, isNew] = known->try_emplace(clip.Path());
    for (std::size_t i = 0; isNew && i < clip.Samples().size(); ++i)
        entry->second = std::max(entry->second, std::abs(clip.Samples()[i] / 32768.0f));
    return entry->second;
}

// The slower time goes, the louder, but only as far as all that plays together leaves room for.
float LoudnessAt(float timeScale, float peak) {
    constexpr float kHighest = 0.89f;  // 1 dB below full scale
    const float wanted = std::pow(10.0f, std::clamp(2 * (1 / timeScale - 1), -70.0f, 19.0f) / 20);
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
            const std::string key = category.Name + "/" + NameOf(clip);
            for (int n = 0; !_soundTable.try_emplace(n ? key + std::to_string(n) : key, clip).second;) ++n;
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
    return static_cast<int>(
        std::ranges::count_if(_channels, [&](const auto& one) { return !one.IsLoop() && one.Plays(clip); }));
}

int SoundPalette::GetPlayingLoopingClipCount(const std::string& path) {
    const std::string clip = GetSoundPath(path).Clip;
    return static_cast<int>(
        std::ranges::count_if(_channels, [&](const auto& one) { return one.Plays(clip); }));
}

// ---- Playing

SoundPalette::AudioChannel* SoundPalette::PlaySoundHandler(const std::string& soundPath,
                                                           const Request& request, float delay) {
    return PlaySoundInTimeOverrideHandler(soundPath, request, false, delay, 0.1f);
}

SoundPalette::AudioChannel* SoundPalette::PlaySoundInTimeOverrideHandler(const std::string& soundPath,
                                                                         const Request& request,
                                                                         bool overrideVolume, float playTime,
                                                                         float playFadeTime) {
    AudioChannel* channel = PlaySoundOverrideHandler(soundPath, request, overrideVolume);
    if (channel) channel->PlayTime = playTime, channel->PlayFadeTime = playFadeTime;
    return channel;
}

SoundPalette::AudioChannel* SoundPalette::PlaySoundOverrideHandler(const std::string& soundPath,
                                                                   const Request& request,
                                                                   bool overrideVolume) {
    if (!_isEnableSoundEffect && !_isTurnOffGlobalSound) return nullptr;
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
    const auto channel = std::ranges::find(_channels, false, &AudioChannel::IsPlaying);
    if (!clip || channel == _channels.end()) return nullptr;

    channel->BaseVolume = request.volume, channel->BasePitch = request.pitch;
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
    if (AudioChannel* channel = checkloop ? IsLoopSoundPlaying(soundPath) : IsSoundPlaying(soundPath))
        DoFadeOutVolume(*channel, fadeDuration);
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
    if (!_isEnableSoundEffect && !_isTurnOffGlobalSound) FadeOutAllPlayingClips(kPaletteSwitchFade);
}

void SoundPalette::FadeOutAllPlayingClips(float duration) {
    for (AudioChannel& channel : _channels)
        if (channel.IsPlaying()) StopSoundHandler(channel, duration);
}

// The player's own choice is put aside, and is what a save in the meantime keeps. Who wants no effects has
// none to be silenced, and hears none of this palette's either.
void SoundPalette::TurnOffGlobalSoundHandler(bool isTurnOffGlobalSound) {
    if (!GameHub::instance()) return;
    GameHub& system = *GameHub::instance();
    if (isTurnOffGlobalSound && !system.userData->isEnableSoundEffect()) return;
    if (std::exchange(_isTurnOffGlobalSound, isTurnOffGlobalSound) == isTurnOffGlobalSound) return;
    system.cacheSoundEff = isTurnOffGlobalSound ? std::optional(true) : std::nullopt;
    system.userData->SetIsEnableSoundEffect(_isEnableSoundEffect = !isTurnOffGlobalSound);
}

// ---- The course of the game

void SoundPalette::SetupForBattle() {
    if (!std::exchange(StopWhenGameEnd, true) && IsActive())
        GameHub::Events().AddEventHandler<&SoundPalette::OnGameEnd>(this);
}

void SoundPalette::OnEnable() {
    _stopSound = false;
    for (AudioChannel& channel : _channels) {
        DoFadeOutVolume(channel, 0);
        channel.Source->SetLooping(false);
    }
    if (StopWhenGameEnd) GameHub::Events().AddEventHandler<&SoundPalette::OnGameEnd>(this);
}

void SoundPalette::OnDisable() {
    if (_mixerGroup) _mixerGroup->volume = 1;
    if (StopWhenGameEnd) GameHub::Events().RemoveEventHandler<&SoundPalette::OnGameEnd>(this);
    for (const AudioChannel& channel : _channels)
        if (channel.Source)
            channel.Source->SetClip(nullptr);  // or it would play as its object comes on again
}

void SoundPalette::OnGameEnd(const GameEndEvent&) {
    _stopSound = true;
    for (AudioChannel& channel : _channels) DoFadeOutVolume(channel, 0);
}

void SoundPalette::OnFrame() {
    const bool isOn = SoundManager::AreEffectsOn();
    if (std::exchange(_isEnableSoundEffect, isOn) && !isOn) OnSoundConfigChange();
    const float scale = engine::Time::Scale();
    if (std::exchange(_lastTimeScale, scale) != scale) OnTimeScaleChange(scale);
}

// After all that begins in this frame, as its first moment is the loudest.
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
