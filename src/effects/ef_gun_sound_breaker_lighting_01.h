#pragma once

#include <vector>

#include "effects/beams/sound_breaker_effect.h"

namespace Orvale {

struct EfForSoundBreakerGun {
    DESCRIBED_RECORD()
    engine::Ref<engine::SceneObject> mainLightingObj;   // the object with the SoundBreakerEffect
    engine::Ref<engine::SceneObject> StartPos, EndPos;  // the two ends of the lightning
};

// Lightning that strikes again and again between two points of the sound-breaker gun.
class EF_GunSoundBreakerLighting_01 : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;

    float speed = 0.1f;                               // seconds between two strikes
    std::vector<EfForSoundBreakerGun> efLigtingList;  // only the first entry is used
    float tempTime = 0;                               // seconds since the last strike
    engine::Ref<SoundBreakerEffect> eff;
};

}  // namespace Orvale
