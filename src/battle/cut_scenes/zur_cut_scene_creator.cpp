#include "battle/cut_scenes/zur_cut_scene_creator.h"

#include "engine/audio/sound_source.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(ZUR_CutSceneCreator)

void ZUR_CutSceneCreator::OnCreate() {
    if (!GameHub::instance()) return;
    for (const auto& source : Object().GetAllBelow<engine::SoundSource>(/*withInactive=*/true))
        source->SetMuted(!GameHub::instance()->userData->isEnableSoundBG());
}

}  // namespace Orvale
