#include "zombies/body/zombie_sound_palette.h"

#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(ZombieSoundPalette, audioClips, mixerGroup)
DESCRIBE(ZombieRipperSound)

void ZombieSoundPalette::OnCreate() {
    constexpr int kChannels = 40, kMostOfOneClip = 30;
    soundPalette = Object().GetOrAdd<SoundPalette>();
    soundPalette->Init(kChannels, kMostOfOneClip, audioClips, mixerGroup);
}

// Nothing reads the priority: the argument without a name.
int ZombieSoundPalette::Playsound(const std::string& name, engine::Vec3 position, float pitch, bool loop,
                                  float fadeDuration, float volume, int, bool forcePlay, float delay) {
    if (!soundPalette) return -1;
    const SoundPalette::AudioChannel* channel = soundPalette->PlaySoundHandler(
        name.substr(name.rfind('/') + 1), {position, pitch, loop, fadeDuration, volume, forcePlay}, delay);
    return channel ? channel->Index : -1;
}

void ZombieSoundPalette::StopSound(const std::string& name, float fadeDuration) {
    // With `checkloop`, only a sound that plays as a loop would stop.
    if (soundPalette) soundPalette->StopSoundHandler(name, fadeDuration, /*checkloop=*/false);
}

void ZombieSoundPalette::StopSound(int channel, float fadeDuration) {
    if (SoundPalette::AudioChannel* ending = soundPalette ? soundPalette->Channel(channel) : nullptr)
        soundPalette->StopSoundHandler(*ending, fadeDuration);
}

}  // namespace Orvale
