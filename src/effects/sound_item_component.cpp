#include "effects/sound_item_component.h"

#include "core/event_manager.h"
#include "effects/music_source.h"
#include "game/events/user_data_events.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/user_data.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(SoundItemComponent, _type, SetAudioType)

void SoundItemComponent::SetAudioType(AudioType audioType) {
    _type = audioType;
    if (_type == AudioType::Bg) _audio->SetGroup(MusicGroup());
    if (!GameHub::instance()) return;
    const auto& user = *GameHub::instance()->userData;
    const bool isOn = _type == AudioType::Bg ? user.isEnableSoundBG() : user.isEnableSoundEffect();
    MuteAudio(!isOn);
}

void SoundItemComponent::OnEnable() {
    SetAudioType(_type);
    GameDirector::Events().AddEventHandler<&SoundItemComponent::OnSoundChange>(this);
    GameDirector::Events().AddEventHandler<&SoundItemComponent::OnStopSound>(this);
}

void SoundItemComponent::OnDisable() {
    GameDirector::Events().RemoveEventHandler<&SoundItemComponent::OnSoundChange>(this);
    GameDirector::Events().RemoveEventHandler<&SoundItemComponent::OnStopSound>(this);
}

void SoundItemComponent::OnDestroy() { CDebug::Log(Name()); }

// The game raises this event when the player uses a switch for sounds, and when a pause ends.
void SoundItemComponent::OnSoundChange(const SoundChangeEvent& change) {
    const bool isOn = _type == AudioType::Bg ? change.SoundBg : change.SoundEffect;
    const bool endsPause = change.Resume;
    // During a pause, all of these sounds are muted. When the pause ends, a sound that the player has
    // switched off stays muted.
    if (isOn || !endsPause) MuteAudio(!isOn);
    if (!isOn) return;
    if (_audio->IsPlaying())
        _audio->Play();  // a sound that is playing begins anew
    else
        _audio->Resume();
}

void SoundItemComponent::MuteAudio(bool mute) {
    _audio->SetMuted(mute);
    if (mute) _audio->Pause();
}

}  // namespace Orvale
