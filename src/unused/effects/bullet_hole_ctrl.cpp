/*
 * Plays the shot, then runs a timed sequence of showing, holding and fading the image before it
 * despawns; with a delay of 0.2 and the default existTime, that takes 1.7 seconds.
 */
#include "unused/effects/bullet_hole_ctrl.h"

#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(BulletHoleCtrl, hole1, existTime)

void BulletHoleCtrl::Show(float delay) {
    SoundManager::instance()->PlayAudio2D(EffectID::s_gun_ak47_shoot);
    engine::Sequence(*this)
        .AppendWait(delay)
        .AppendCall([this] { hole1->SetAlpha(1); })
        .AppendWait(existTime)
        .Append(hole1->FadeTo(0, 0.5f))
        .AppendCall([this] { SelfDespawn(); })
        .Play();
}

}  // namespace Orvale
