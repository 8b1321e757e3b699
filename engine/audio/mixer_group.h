#pragma once

#include "engine/scene/asset.h"

namespace engine {

// A volume that many sound sources share. The file "Sound/Group/Music.json", for example, contains
// { "volume": 0.8 }. A change also affects sounds that play already.
class MixerGroup final : public Asset {
    DESCRIBED(Asset)
public:
    float volume = 1;  // a factor, which may be above 1
};

}  // namespace engine
