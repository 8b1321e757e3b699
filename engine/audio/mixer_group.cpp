#include "engine/audio/mixer_group.h"

namespace engine {

DESCRIBE(MixerGroup, volume)

}  // namespace engine
