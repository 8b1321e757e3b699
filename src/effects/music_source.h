#pragma once

#include "engine/audio/sound_source.h"

namespace Orvale {

// What plays the game's music, for those who play along. Absent until the first tune.
engine::Ref<engine::SoundSource> MusicSource();

}  // namespace Orvale
