#pragma once

#include "engine/audio/sound_source.h"

namespace Orvale {

struct SoundChangeEvent;
struct StopSoundEvent;

// Music (`Bg`, for background) or a sound effect. The player has a switch for each of the two.
DESCRIBED_ENUM(AudioType, int, Bg = 0, Effect = 1)

// Makes the sound source on the same object obey the player's switch for music or for sound effects. The
// sound also stops while the battle is paused.
class SoundItemComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetAudioType(AudioType audioType);

private:
    void OnCreate() override { _audio = Get<engine::SoundSource>(); }
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnSoundChange(const SoundChangeEvent& change);
    void OnStopSound(const StopSoundEvent&) { MuteAudio(true); }  // a pause begins
    void MuteAudio(bool mute);

    AudioType _type = AudioType::Bg;
    engine::Ref<engine::SoundSource> _audio;
};

}  // namespace Orvale
