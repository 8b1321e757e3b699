#include "effects/sound_palette.h"

#include <algorithm>
#include <cmath>

#include "core/event_manager.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/user_data.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(SoundPalette::SoundCategory, Name, Sounds)
DESCRIBE(SoundPalette, _categories, StopWhenGameEnd)

namespace {

constexpr float kPaletteSwitchFade = 0.25f;

std::string NameOfClip(const SoundPalette::Clip& clip) {
    return clip ? clip->Path().substr(clip->Path().rfind('/') + 1) : "";
}

Tween FadeVolume(const engine::Ref<engine::SoundSource>& source, float from, float to, float seconds) {
    source->SetVolume(from);
    return Tween::Run(*source, seconds, [=](float t) { source->SetVolume(engine::Lerp(from, to, t)); })
        .Ease(engine::Ease::InOutSine);
}

}  // namespace

std::string SoundPalette::AudioChannel::ClipName() const { return NameOfClip(Source->Clip()); }

void SoundPalette::Init(int maxChannels, int maxPlayingSounds, const std::vector<Clip>& sounds,
                        engine::Ref<engine::MixerGroup> mixerGroup) {
    _maxPlayingSounds = maxPlayingSounds;
    _mixerGroup = std::move(mixerGroup);
    _isEnableSoundEffect = DSystem::instance()->userData->isEnableSoundEffect();
    for (int i = static_cast<int>(_channels.size()); i < maxChannels; ++i) {
        const auto source =
            engine::SceneObject::Create("_SoundPalette_Channel_" + std::to_string(i), &Object())
                ->Add<engine::SoundSource>();
        source->SetGroup(_mixerGroup);
        _channels.push_back({.Index = i, .Source = source});
    }

    _soundTable.clear();
    for (const Clip& clip : sounds) _soundTable[NameOfClip(clip)] = clip;
    for (const SoundCategory& category : _categories)
        for (const Clip& clip : category.Sounds) {
            const std::string key = category.Name + "/" + NameOfClip(clip);
            for (int n = 0; !_soundTable.try_emplace(n ? key + std::to_string(n) : key, clip).second;) ++n;
        }
}

// ---- Playing

std::pair<const SoundPalette::SoundCategory*, std::string> SoundPalette::GetSoundPath(
    const std::string& path) const {
    const std::vector<std::string> parts = engine::Split(path, "/");
    for (const SoundCategory& category : _categories)
        if (parts.size() > 1 && category.Name == parts[0]) return {&category, parts[1]};
    return {nullptr, path};
}

std::vector<SoundPalette::AudioChannel*> SoundPalette::Playing(const std::string& path) {
    const std::string clip = GetSoundPath(path).second;
    std::vector<AudioChannel*> found;
    for (AudioChannel& channel : _channels)
        if (channel.IsPlaying() && !channel.isFadingOut && channel.ClipName() == clip)
            found.push_back(&channel);
    return found;
}

int SoundPalette::GetPlayingLoopingClipCount(const std::string& path) {
    return static_cast<int>(Playing(path).size());
}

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
    std::vector<AudioChannel*> alike = Playing(soundPath);
    std::erase_if(alike, [&](const AudioChannel* channel) { return channel->IsLoop() != request.loop; });
    if (request.loop ? alike.empty() || request.forcePlay : std::ssize(alike) <= _maxPlayingSounds)
        return PlaySound(soundPath, request);
    if (request.loop && overrideVolume) alike.front()->Source->SetVolume(request.volume);
    return nullptr;
}

SoundPalette::AudioChannel* SoundPalette::PlaySound(const std::string& path, const Request& request) {
    Clip clip;
    if (const auto [category, name] = GetSoundPath(path);
        category && name == "Random" && !category->Sounds.empty())
        clip = category->Sounds[engine::Random::Range(0, static_cast<int>(category->Sounds.size()))];
    else if (const auto entry = _soundTable.find(path); entry != _soundTable.end())
        clip = entry->second;

    const auto channel = std::ranges::find(_channels, false, &AudioChannel::IsPlaying);
    if (!clip || channel == _channels.end()) return nullptr;
    if (StopWhenGameEnd && (_stopSound || DSystem::instance()->IsGameEnd())) return nullptr;

    channel->fade.Kill();
    channel->isFadingOut = false;
    channel->BaseVolume = request.volume, channel->BasePitch = request.pitch;
    engine::SoundSource& source = *channel->Source;
    source.SetPosition(request.position);
    source.SetClip(clip);
    source.SetLooping(request.loop);
    source.SetPitch(engine::Time::Scale() * request.pitch);
    source.SetVolume(request.volume);
    if (request.fadeDuration > 0)
        channel->fade = FadeVolume(&source, 0, request.volume, request.fadeDuration);
    source.Play();
    return &*channel;
}

// ---- Stopping

void SoundPalette::StopSoundHandler(const std::string& soundPath, float fadeDuration, bool checkloop) {
    for (AudioChannel* channel : Playing(soundPath))
        if (!checkloop || channel->IsLoop()) return StopSoundHandler(*channel, fadeDuration);
}

void SoundPalette::StopSoundHandler(AudioChannel& channel, float fadeDuration) {
    channel.fade.Kill();
    channel.isFadingOut = fadeDuration > 0;
    if (!channel.isFadingOut) return channel.Source->Silence();
    channel.fade = FadeVolume(channel.Source, channel.Source->Volume(), 0, fadeDuration)
                       .OnEnd([source = channel.Source] { source->Silence(); });
}

void SoundPalette::FadeOutAllPlayingClips(float duration) {
    for (AudioChannel& channel : _channels)
        if (channel.IsPlaying() && !channel.isFadingOut) StopSoundHandler(channel, duration);
}

// The player's own choice is put aside, and is what a save in the meantime keeps.
void SoundPalette::TurnOffGlobalSoundHandler(bool isTurnOffGlobalSound) {
    if (std::exchange(_isTurnOffGlobalSound, isTurnOffGlobalSound) == isTurnOffGlobalSound ||
        !DSystem::instance())
        return;
    DSystem& system = *DSystem::instance();
    if (isTurnOffGlobalSound) {
        _globalSoundStatusBeforeTurnOff =
            system.cacheSoundEff.value_or(system.userData->isEnableSoundEffect());
        system.cacheSoundEff = _globalSoundStatusBeforeTurnOff;
        system.userData->SetIsEnableSoundEffect(false);
    } else {
        system.cacheSoundEff.reset();
        system.userData->SetIsEnableSoundEffect(_isEnableSoundEffect = _globalSoundStatusBeforeTurnOff);
    }
}

// ---- The course of the game

void SoundPalette::SetupForBattle() {
    if (!std::exchange(StopWhenGameEnd, true) && IsActive())
        DSystem::Events().AddEventHandler<&SoundPalette::OnGameEnd>(this);
}

void SoundPalette::OnEnable() {
    _stopSound = false;
    for (AudioChannel& channel : _channels) {
        StopSoundHandler(channel, 0);
        channel.Source->SetLooping(false);
    }
    if (StopWhenGameEnd) DSystem::Events().AddEventHandler<&SoundPalette::OnGameEnd>(this);
}

void SoundPalette::OnDisable() {
    if (StopWhenGameEnd) DSystem::Events().RemoveEventHandler<&SoundPalette::OnGameEnd>(this);
    for (const AudioChannel& channel : _channels)
        if (channel.Source)
            channel.Source->SetClip(nullptr);  // or it would play as its object comes on again
}

void SoundPalette::OnGameEnd(const GameEndEvent&) {
    _stopSound = true;
    for (AudioChannel& channel : _channels) StopSoundHandler(channel, 0);
}

void SoundPalette::OnFrame() {
    const bool isOn = DSystem::instance()->userData->isEnableSoundEffect();
    if (std::exchange(_isEnableSoundEffect, isOn) && !isOn && !_isTurnOffGlobalSound)
        FadeOutAllPlayingClips(kPaletteSwitchFade);
    if (const float scale = engine::Time::Scale(); std::exchange(_lastTimeScale, scale) != scale)
        OnTimeScaleChange(scale);
}

void SoundPalette::OnTimeScaleChange(float scale) {
    for (const AudioChannel& channel : _channels) channel.Source->SetPitch(scale * channel.BasePitch);
    if (scale == 0 || !_mixerGroup) return;
    const float decibels = std::clamp(2 * (1 / scale - 1), -70.0f, 19.0f);
    _mixerGroup->volume = std::pow(10.0f, decibels / 20);
}

}  // namespace Orvale
