#include "effects/sound_fx_controller.h"

#include "game/d_system.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(SoundFxController, audioSource)

void SoundFxController::OnCreate() {
    if (!audioSource) audioSource = Get<engine::SoundSource>();
    audioSource->SetEnabled(DSystem::instance()->userData->isEnableSoundEffect());
}

}  // namespace Orvale
