#pragma once

#include "engine/audio/sound_source.h"

namespace Orvale {

// The source that plays the game's music. It is absent until the first music starts.
engine::Ref<engine::SoundSource> MusicSource();

// The mixer group of the music. Every source that counts as music must be in this group. Otherwise it would
// fall silent when the player switches off the sound effects.
engine::Ref<engine::MixerGroup> MusicGroup();

}  // namespace Orvale
