#include "effects/sound_trigger.h"

#include "core/util/effect_paths.h"
#include "effects/sound_manager.h"

namespace Orvale {

DESCRIBE(SoundTrigger, effectID, PlaySound)

void SoundTrigger::PlaySound() { SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(effectID)); }

}  // namespace Orvale
