#include "effects/sound_fx_controller.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(SoundFxController, audioSource)

void SoundFxController::OnCreate() {
    if (!audioSource) audioSource = Get<engine::SoundSource>();
}

void SoundFxController::OnFrame() {
    audioSource->SetEnabled(GameHub::instance()->userData->isEnableSoundEffect());
}

}  // namespace Orvale
