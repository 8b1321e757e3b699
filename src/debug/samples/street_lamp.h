#pragma once

#include "engine/audio/sound_source.h"
#include "engine/render/light.h"
#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

// An example of a component with a routine. If the lamp is shot, it flickers, goes out and drops some sparks.
class StreetLamp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnHit(int damage);
    bool IsLit() const { return health > 0; }

private:
    engine::Routine<> GoOut();

    engine::Ref<engine::Light> bulb;
    engine::Ref<engine::SoundSource> hum;
    engine::TemplateRef sparks;
    int health = 30;
    float flickerTime = 0.6f;  // seconds
};

}  // namespace Orvale
