#include "ui/parts/sound_procss_bar.h"

#include "effects/sound_manager.h"
#include "engine/ui/slider.h"
#include "game/helpers/effect_paths.h"
#include "game/time_scale_manager.h"

namespace Orvale {

DESCRIBE(SoundProcssBar, soundLenghtTime, soundName, OnSliderChange)

void SoundProcssBar::OnCreate() {
    if (const auto slider = Get<engine::Slider>())
        slider->changed.Add([self = engine::Ref(this)](float) {
            if (self) self->OnSliderChange();
        });
}

// The click comes 0.3 seconds after the first move. Further moves in this time are ignored, so a slider that
// moves all the time clicks about three times a second.
void SoundProcssBar::OnFrame() {
    if (!checkSliding) return;
    countTime += TimeScaleManager::ScaleDeltaTime();
    if (countTime <= soundLenghtTime) return;
    SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(soundName));
    countTime = 0;
    checkSliding = false;
}

}  // namespace Orvale
