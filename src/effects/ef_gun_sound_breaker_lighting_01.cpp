#include "effects/ef_gun_sound_breaker_lighting_01.h"

#include "game/time_scale_manager.h"

namespace Orvale {

DESCRIBE(EfForSoundBreakerGun, mainLightingObj, StartPos, EndPos)
DESCRIBE(EF_GunSoundBreakerLighting_01, speed, efLigtingList)

void EF_GunSoundBreakerLighting_01::OnFrame() {
    tempTime += TimeScaleManager::ScaleDeltaTime();
    if (tempTime <= speed) return;
    tempTime = 0;
    const EfForSoundBreakerGun& arc = efLigtingList.at(0);
    if (!eff) eff = arc.mainLightingObj->Get<SoundBreakerEffect>();
    eff->StartAction(arc.StartPos->LocalPosition(), arc.EndPos->LocalPosition());
}

}  // namespace Orvale
