#include "battle/level/obj_tube.h"

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/timer.h"

namespace Orvale {

DESCRIBE(ObjTube, Obj, ShowObj, EffectRoot, PoisonWaterEffect)

namespace {
engine::PerRun<int> nextTubeEffect, nextTubeSmoke;
}

void ObjTube::Broken(const engine::SceneObject& zombie) { Burst(zombie.Turn()); }

void ObjTube::Broken(const engine::SceneObject& zombie, float delay) {
    engine::Timer::After(
        delay, [this, turn = zombie.Turn()] { Burst(turn); }, this);
}

void ObjTube::PlayBrokenEffect(const engine::Rotation& turn) {
    PlayNextEffect(*EffectRoot, *nextTubeEffect, Position(), turn);
}
void ObjTube::PlaySmokeEffect() { PlayNextEffect(*PoisonWaterEffect, *nextTubeSmoke, Position(), {}); }

void ObjTube::Burst(const engine::Rotation& turn) {
    if (!IsActive()) return;
    PlayBrokenEffect(turn);
    PlaySmokeEffect();
    SoundManager::instance()->WindowBroken();
    Obj->SetActive(false);
    ShowObj->SetActive(true);
    Object().SetActive(false);
}

}  // namespace Orvale
