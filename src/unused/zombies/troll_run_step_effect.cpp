#include "unused/zombies/troll_run_step_effect.h"

#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/animation/clip_player.h"
#include "game/helpers/effect_paths.h"

namespace Orvale {

DESCRIBE(TrollRunStepEffect, EmitLeftFoot, EmitRightFoot, setEventNow)

void TrollRunStepEffect::EmitLeftFoot() {
    SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(EffectID::TrollStep));
}

void TrollRunStepEffect::EmitRightFoot() { EmitLeftFoot(); }

void TrollRunStepEffect::setEventNow() {
    const auto player = Get<engine::ClipPlayer>();
    const auto* run = player ? player->Find("Run") : nullptr;
    if (!run) return;
    engine::Clip& clip = *run->clip;
    for (const auto& [foot, seconds] : {std::pair("EmitLeftFoot", 0.5f), {"EmitRightFoot", 0.2f}})
        if (!IsOneOf(foot, clip.Events(), &engine::ClipEvent::call))
            clip.AddEvent({seconds / clip.Length(), foot, {}});
}

}  // namespace Orvale
