#include "ui/parts/sound_procss_bar.h"

#include "core/time_scale_manager.h"
#include "core/util/effect_paths.h"
#include "effects/sound_manager.h"

namespace Orvale {

DESCRIBE(SoundProcssBar, soundLenghtTime, soundName, OnSliderChange)

void SoundProcssBar::OnFrame() {
    if (!checkSliding) return;
    countTime += TimeScaleManager::ScaleDeltaTime();
    if (countTime <= soundLenghtTime) return;
    SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(soundName));
    countTime = 0;
    checkSliding = false;
}

}  // namespace Orvale
