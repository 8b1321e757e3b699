#include "battle/props/obj_tube.h"

#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(ObjTube, Obj, ShowObj, EffectRoot, PoisonWaterEffect)

void ObjTube::Broken(const engine::SceneObject& zombie) { Burst(zombie.Turn()); }

void ObjTube::Broken(const engine::SceneObject& zombie, float delay) {
    engine::Timer::After(
        delay, [this, turn = zombie.Turn()] { Burst(turn); }, this);
}

void ObjTube::PlayBrokenEffect(const engine::Rotation& turn) {
    PlayNextEffect(*EffectRoot, *curEffectIndex, Position(), turn);
}
void ObjTube::PlaySmokeEffect() { PlayNextEffect(*PoisonWaterEffect, *curWaterEffectIndex, Position(), {}); }

void ObjTube::Burst(const engine::Rotation& turn) {
    if (!IsActive()) return;
    CDebug::Log("tube was broken");
    PlayBrokenEffect(turn);
    PlaySmokeEffect();
    SoundManager::instance()->WindowBroken();
    Obj->SetActive(false);
    ShowObj->SetActive(true);
    Object().SetActive(false);
}

}  // namespace Orvale
