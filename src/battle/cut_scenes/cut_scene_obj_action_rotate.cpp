#include "battle/cut_scenes/cut_scene_obj_action_rotate.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(CutSceneObjActionRotate, from, to, duration, style)

void CutSceneObjActionRotate::Begin() {
    OriginalRotation = Obj->LocalAngles();
    Obj->SetLocalAngles(from);
    if (from == to) return;
    rotate = Tween::Run(*Obj, duration, [prop = Obj, from = from, to = to](float t) {
        prop->SetLocalAngles(Lerp(from, to, t));
    });
    constexpr int kForEver = -1;
    if (style != Style::Once)
        rotate.Loops(kForEver, style == Style::Loop ? Tween::Loop::Restart : Tween::Loop::BackAndForth);
}

void CutSceneObjActionRotate::End() {
    rotate.Kill();
    if (isStoreOriginal) Obj->SetLocalAngles(OriginalRotation);
}

}  // namespace Orvale
