#pragma once

#include "engine/audio/sound_source.h"

namespace Orvale {

struct SoundChangeEvent;
struct StopSoundEvent;

DESCRIBED_ENUM(AudioType, int, Bg = 0, Effect = 1)

// Makes the sound on its object obey the player's switch for music or for effects, and the pause.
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
    void OnStopSound(const StopSoundEvent&) { MuteAudio(true); }
    void MuteAudio(bool mute);

    AudioType _type = AudioType::Bg;
    engine::Ref<engine::SoundSource> _audio;
};

}  // namespace Orvale
