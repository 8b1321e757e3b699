#pragma once

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

// Small motions for screens. None begins on what has a tween already.
namespace Orvale::DOTUltil {

// Of a widget with a colour, or of a canvas group. It is switched on first.
template <class Widget>
void Flashing(Widget& widget, float seconds, engine::Ease ease) {
    widget.SetActive(true);
    if (!engine::Tween::IsAnyRunningOn(widget)) widget.FadeTo(0.25f, seconds).Ease(ease).Loops(-1);
}

inline void SelectedCellAnim(engine::SceneObject& cell, float seconds, engine::Ease ease) {
    if (!engine::Tween::IsAnyRunningOn(cell))
        engine::Tween::Scale(cell, engine::Vec3::One() * 0.9f, seconds).Ease(ease).Loops(2);
}

inline void Spin360(engine::SceneObject& object, float seconds, int turns) {
    if (engine::Tween::IsAnyRunningOn(object)) return;
    engine::Tween::TurnAngles(object, object.LocalAngles() + engine::Vec3(0, 0, 360), seconds)
        .Ease(engine::Ease::Linear)
        .Loops(turns, engine::Tween::Loop::GoOn);
}

}  // namespace Orvale::DOTUltil
