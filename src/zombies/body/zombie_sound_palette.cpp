#include "zombies/body/zombie_sound_palette.h"

#include <algorithm>

#include "engine/audio/mixer_group.h"
#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_source.h"
#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ZombieSoundPalette, audioClips, mixerGroup)
DESCRIBE(ZombieRipperSound)

int ZombieSoundPalette::FreeChannel() {
    constexpr std::size_t kChannels = 40;
    const auto free =
        std::ranges::find_if(channels, [](const Channel& channel) { return !channel.source->IsPlaying(); });
    const auto index = static_cast<int>(free - channels.begin());
    if (free != channels.end()) return index;
    if (channels.size() == kChannels) return -1;
    const auto source = engine::SceneObject::Create("Channel", &Object())->Add<engine::SoundSource>();
    source->SetGroup(mixerGroup);
    channels.push_back({source, {}, {}});
    return index;
}

int ZombieSoundPalette::Playsound(const std::string& name, engine::Vec3 position, float pitch, bool loop,
                                  float fadeDuration, float volume, int, bool forcePlay, float delay) {
    constexpr int kMostOfOneClip = 30;
    const auto clip = std::ranges::find_if(audioClips, [&](const auto& each) {
        return each->Path() == name || each->Path().ends_with("/" + name);
    });
    const auto playing = std::ranges::count_if(channels, [&](const Channel& channel) {
        return channel.name == name && channel.source->IsPlaying() && channel.source->IsLooping() == loop;
    });
    if (clip == audioClips.end() || !DSystem::instance()->userData->isEnableSoundEffect() ||
        (loop ? playing > 0 && !forcePlay : playing > kMostOfOneClip))
        return -1;
    const int index = FreeChannel();
    if (index < 0) return index;

    Channel& channel = channels[static_cast<std::size_t>(index)];
    engine::SoundSource& source = *channel.source;
    channel.name = name;
    channel.fade.Kill();
    source.SetPosition(position);
    source.SetClip(*clip);
    source.SetPitch(pitch);
    source.SetLooping(loop);
    source.SetVolume(fadeDuration > 0 ? 0 : volume);
    if (fadeDuration > 0)
        channel.fade = engine::Tween::Run(source, fadeDuration,
                                          [&source, volume](float t) { source.SetVolume(volume * t); });
    source.PlayAfter(delay);
    return index;
}

void ZombieSoundPalette::StopSound(const std::string& name, float fadeDuration) {
    const auto playing = std::ranges::find_if(channels, [&](const Channel& channel) {
        return channel.name == name && channel.source->IsPlaying();
    });
    StopSound(static_cast<int>(playing - channels.begin()), fadeDuration);
}

void ZombieSoundPalette::StopSound(int channel, float fadeDuration) {
    if (channel < 0 || channel >= std::ssize(channels)) return;
    Channel& ending = channels[static_cast<std::size_t>(channel)];
    engine::SoundSource& source = *ending.source;
    ending.name.clear();
    ending.fade.Kill();
    ending.fade = engine::Tween::Run(source, fadeDuration, [&source, from = source.Volume()](float t) {
                      source.SetVolume(from * (1 - t));
                  }).OnEnd([&source] { source.Silence(); });
}

}  // namespace Orvale
