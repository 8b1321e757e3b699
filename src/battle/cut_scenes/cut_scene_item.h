#pragma once

#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/component.h"

namespace Orvale {

class DRoute;

// A shot of a scenario. `CutSceneV1` takes it.
class CutSceneElemBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool UseBlackScene = true;  // it fades to the next through black
    float EndSceneDelay = 0;
};

// Moves and turns from one place to another.
class CutSceneElemSimple : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    engine::Ref<engine::SceneObject> From, To;
    float MoveSpeed = 1, RotSpeed = 30, MoveDelay = 0, RotateDelay = 0;
    engine::Vec3 ForceRotate;  // angles that are not 0 take the place of those at the end
};

// Travels along a route, and is over at its end.
class CutSceneElemRoute : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    engine::Ref<DRoute> Route;
    float Speed = 1, DelayBlack = 0;
    bool Rotate = true, AutoBrake = false;
};

// Leaves the camera alone for as long as a clip lasts.
class CutSceneElemRouteAnim : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    engine::Ref<engine::Clip> Anim;
};

// A scenario: shots, one after the other.
class CutSceneItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<CutSceneElemBase>> Elements;
};

}  // namespace Orvale
