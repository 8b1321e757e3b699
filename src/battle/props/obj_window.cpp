#include "battle/props/obj_window.h"

#include <cmath>

#include "effects/sound_manager.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/d_define.h"

namespace Orvale {

DESCRIBE(ObjWindow, Obj, EffectRoot, checkDir)

void ObjWindow::OnCreate() { Object().SetTag(std::string(DDefine::WindowTag)); }

void ObjWindow::Broken(const engine::SceneObject& zombie) { Burst(zombie, Position(), zombie.Turn()); }

void ObjWindow::BrokenFrom(const engine::SceneObject& from) {
    Burst(from, Obj->Position(), engine::Rotation::Look(Obj->Position() - from.Position()));
}

void ObjWindow::Burst(const engine::SceneObject& by, engine::Vec3 position, const engine::Rotation& turn) {
    if (!IsActive()) return;
    // The cosine of the largest angle between the direction of the pane and that of `by`.
    constexpr float kHeadOn = 0.8f;
    if (checkDir && std::abs(Dot(Object().Forward(), by.Forward())) < kHeadOn) return;
    CDebug::Log("--> fx: play broken fx | root = " + EffectRoot->Name());
    PlayNextEffect(*EffectRoot, *curEffectIndex, position, turn);
    SoundManager::instance()->WindowBroken();
    Obj->SetActive(false);
    Object().SetActive(false);
}

}  // namespace Orvale
