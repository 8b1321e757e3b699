#pragma once

#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/component.h"

namespace Orvale {

class DRoute;

// One shot of an opening scene, which `CutSceneV1` plays. The derived classes say how the camera moves in it.
class CutSceneElemBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool UseBlackScene = true;  // whether the picture fades to black before the next shot
    float EndSceneDelay = 0;  // seconds for which the camera rests at the end; not used by CutSceneElemRoute
};

// The camera moves and turns from one place to another.
class CutSceneElemSimple : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    engine::Ref<engine::SceneObject> From, To;
    float MoveSpeed = 1, RotSpeed = 30;    // metres and degrees a second
    float MoveDelay = 0, RotateDelay = 0;  // seconds until the camera begins to move, and to turn
    engine::Vec3 ForceRotate;              // each angle that is not 0 replaces the same angle of `To`
};

// The camera travels along a route. The shot is over at the route's end.
class CutSceneElemRoute : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    engine::Ref<DRoute> Route;
    float Speed = 1;       // metres a second
    float DelayBlack = 0;  // seconds from the route's end to the fade; below 0 the fade begins before the end
    bool Rotate = true;    // whether the camera turns with the route
    bool AutoBrake = false;  // whether the camera speeds up at the start and brakes at the end
};

// The camera stays as it is for as long as the clip lasts. The clip itself is not played.
class CutSceneElemRouteAnim : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    engine::Ref<engine::Clip> Anim;
};

// A scenario: a list of shots, which follow each other.
class CutSceneItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<CutSceneElemBase>> Elements;
};

}  // namespace Orvale
