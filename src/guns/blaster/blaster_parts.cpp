#include "guns/blaster/blaster_parts.h"

#include "effects/sound_manager.h"
#include "engine/render/particle_system.h"
#include "terms/effect_id.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/target_panel.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BlasterNormalTrail, Particle, spacing, reach, size, colour)
DESCRIBE(BlasterSignalLight, Lights)
DESCRIBE(BlasterXDamageConvergence, Target)

// Places the sparks in a spiral around the line on which the bolt flies. The sparks near the gun go out
// first.
void BlasterNormalTrail::SetDestination(Vec3 point) {
    const float length = std::min(Distance(Position(), point), reach);
    for (float along = spacing; along < length; along += spacing) {
        // The spiral has a radius of 3 centimetres, and turns round once in 1.25 metres.
        const Vec3 outward{std::cos(along * 5), std::sin(along * 5), 0};
        Particle->Emit({.place = outward * 0.03f + Vec3::Forward() * along,
                        .speed = outward * 0.25f,        // metres a second
                        .life = 0.12f + along * 0.025f,  // seconds
                        .size = size,
                        .colour = colour});
    }
}

void BlasterSignalLight::SetSignal(int count) {
    constexpr EffectID kSounds[] = {EffectID::Blaster_Light1, EffectID::Blaster_Light2,
                                    EffectID::Blaster_Light3};
    const auto hud = MainUIEvent::Current();
    const Ref<SceneObject> border = hud ? hud->targetPanel->SpecialBorder : nullptr;
    for (int i = 0; i < static_cast<int>(Lights.size()); ++i) {
        const bool isOn = i < count;
        if (isOn && !Lights[i]->IsActiveSelf()) {
            SoundManager::instance()->PlayAudio2D(kSounds[i < 3 ? i : 0]);
            SoundManager::instance()->PlayAudio2D(EffectID::Blaster_ZB_BehitNormal);
        }
        Lights[i]->SetActive(isOn);
        if (border && i < border->ChildCount()) border->Child(i).SetActive(isOn);
    }
}

}  // namespace Orvale
