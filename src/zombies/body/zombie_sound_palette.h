#pragma once

#include <string>
#include "engine/scene/component.h"

namespace Orvale {

// The sounds that are a boss's own. No enemy has any yet.
class ZombieSoundPalette : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The channel; -1 for none.
    virtual int Playsound(const std::string& name, engine::Vec3 position, float pitch, bool loop,
                          float fadeDuration, float volume, int priority, bool forcePlay, float delay) = 0;
    virtual void StopSound(const std::string& name, float fadeDuration) = 0;
    virtual void StopSound(int channel, float fadeDuration) = 0;
};

}  // namespace Orvale
