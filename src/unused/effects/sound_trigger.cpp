/*
 * Turns the chosen effect ID into a path and has SoundManager play it as 2D audio.
 */
#include "unused/effects/sound_trigger.h"

#include "effects/sound_manager.h"
#include "game/helpers/effect_paths.h"

namespace Orvale {

DESCRIBE(SoundTrigger, effectID, PlaySound)

void SoundTrigger::PlaySound() { SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(effectID)); }

}  // namespace Orvale
