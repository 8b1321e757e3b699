#include "guns/fired/near_far_sound.h"

#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(NearFarSound, nearby, farAway, distance, volume)

void NearFarSound::Play() {
    if (!GameHub::instance()->userData->isEnableSoundEffect()) return;
    for (const auto& source : {nearby, farAway}) {
        source->SetLooping(true);
        source->Play();
    }
    OnFrame();  // sets the volumes before the first frame
}

void NearFarSound::Stop() {
    for (const auto& source : {nearby, farAway}) source->Stop();
}

void NearFarSound::OnFrame() {
    const auto& player = GameHub::instance()->player;
    if (!player) return;
    // From 0 at the player to 1 where only the clip for far away is heard.
    const float away = Clamp01(Distance(Position(), player->Position()) / distance);
    nearby->SetVolume(volume * (1 - away));
    farAway->SetVolume(volume * away);
    for (const auto& source : {nearby, farAway}) source->SetPitch(Time::Scale());
}

}  // namespace Orvale
