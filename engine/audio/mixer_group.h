#pragma once

#include "engine/scene/asset.h"

namespace engine {

// A volume that many sounds share, such as "Sound/Group/Music": { "volume": 0.8 }. Changing it is heard at
// once.
class MixerGroup final : public Asset {
    DESCRIBED(Asset)
public:
    float volume = 1;  // more than 1 makes louder
};

}  // namespace engine
