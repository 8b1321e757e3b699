#pragma once

#include "engine/audio/sound_source.h"

namespace Orvale {

// What plays the game's music, for those who play along. Absent until the first tune.
engine::Ref<engine::SoundSource> MusicSource();

// What plays along belongs to it too, or the player's switch for sounds would silence it.
engine::Ref<engine::MixerGroup> MusicGroup();

}  // namespace Orvale
