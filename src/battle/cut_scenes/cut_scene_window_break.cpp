#include "battle/cut_scenes/cut_scene_window_break.h"

#include "engine/render/particle_system.h"

namespace Orvale {

DESCRIBE(CutSceneWindowBreak, BrokenEffect, EffectDir)

void CutSceneWindowBreak::Begin() {
    Obj->SetActive(false);
    BrokenEffect->SetActive(true);
    BrokenEffect->SetPlace(Obj->Position(), EffectDir->Turn());
    BrokenEffect->GetBelow<engine::ParticleSystem>()->Play();
}

void CutSceneWindowBreak::End() {
    if (isStoreOriginal) Obj->SetActive(true);
}

}  // namespace Orvale
