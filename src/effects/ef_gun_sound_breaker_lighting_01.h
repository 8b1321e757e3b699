#pragma once

#include <vector>

#include "effects/beams/sound_breaker_effect.h"

namespace Orvale {

struct EfForSoundBreakerGun {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> mainLightingObj;   // carries the effect
    engine::Ref<engine::SceneObject> StartPos, EndPos;  // of the arc
};

// Lightning that strikes again and again between two points of the sound-breaker gun.
class EF_GunSoundBreakerLighting_01 : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float speed = 0.1f;                               // seconds between two strikes
    std::vector<EfForSoundBreakerGun> efLigtingList;  // the first one counts
    float tempTime = 0;
    engine::Ref<SoundBreakerEffect> eff;
};

}  // namespace Orvale
