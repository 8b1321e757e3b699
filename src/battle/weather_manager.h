#pragma once

#include <string>

#include "core/singleton_mono.h"

namespace Orvale {

// The weather of a battle. There is none yet: every place keeps its own air.
class WeatherManager : public SingletonMono<WeatherManager> {
    DESCRIBED(SingletonMono)
public:
    void Init();
    void Reset(bool isLeaving);

    bool IsCrtFog = false;  // the scene is used again, and still has the last battle's air
    std::string config;     // what the battle asks for
};

}  // namespace Orvale
